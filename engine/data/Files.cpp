/*
 * Reads and writes files with POSIX calls, and manages a data folder whose files are replaced as a
 * whole. If the storage is unavailable, Replace keeps the content in pendingWrites instead. Exists
 * and Read look there before they look on the disk, until a successful Write or FlushPending
 * stores newer or pending content, or Delete discards it. The mutex in pendingWrites covers both
 * the map and the disk access of these methods, so that they see the two in step.
 */
#include "engine/data/Files.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>
#include <utility>

#include "engine/core/Log.h"

namespace engine {

namespace {

// Throws StorageUnavailable if the location is the problem, such as missing permissions, a full
// disk or a missing folder. Replace reacts to this type by keeping the content in memory; other
// errors become a FileError.
[[noreturn]] void Fail(std::string_view action, const std::filesystem::path& path, int error) {
  const std::string text =
      fmt::format("Can't {} {}: {}", action, path.string(), std::generic_category().message(error));
  constexpr int unavailable[] = {EACCES, EPERM, EROFS, ENOSPC, EDQUOT, ENOENT, ENOTDIR};
  if (std::ranges::find(unavailable, error) != std::end(unavailable)) throw StorageUnavailable(text);
  throw FileError(text);
}

// Owns a file descriptor and closes it when destroyed. It can't be copied, because both copies
// would close the same descriptor.
class OpenFile {
 public:
  OpenFile(std::filesystem::path path, int flags) : path(std::move(path)) {
    // The parameter has been moved from, so the path must be read from the member. New files are
    // only accessible to their owner.
    handle = open(this->path.c_str(), flags | O_CLOEXEC, 0600);
    if (handle < 0) Fail("open", this->path, errno);
  }
  OpenFile(const OpenFile&) = delete;
  ~OpenFile() { close(handle); }

  std::string Read() {
    std::string content;
    char buffer[1 << 16];
    while (true) {
      // A count of 0 means the end of the file. EINTR only means that a signal interrupted the
      // call, so the loop tries again.
      const ssize_t count = read(handle, buffer, sizeof buffer);
      if (count == 0) return content;
      if (count > 0)
        content.append(buffer, static_cast<size_t>(count));
      else if (errno != EINTR)
        Fail("read", path, errno);
    }
  }
  void Write(std::string_view content) {
    while (!content.empty()) {
      // The system may accept only a part of the content, so the loop continues with what remains.
      const ssize_t count = write(handle, content.data(), content.size());
      if (count >= 0)
        content.remove_prefix(static_cast<size_t>(count));
      else if (errno != EINTR)
        Fail("write", path, errno);
    }
  }
  // The mapping outlives the descriptor, which is why MappedFile can create it from a temporary
  // OpenFile. The file must not be empty, because mmap rejects a length of 0.
  std::string_view Map() {
    const size_t size = std::filesystem::file_size(path);
    void* start = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, handle, 0);
    if (start == MAP_FAILED) Fail("read", path, errno);
    return {static_cast<const char*>(start), size};
  }
  void Sync() {
    if (fsync(handle) != 0) Fail("write", path, errno);
  }

 private:
  std::filesystem::path path;
  int handle;
};

// Gets a folder, or a file that belongs to another user, out of the way. Somebody may still need it, so it is renamed
// rather than deleted.
void RenameIfBlocked(const std::filesystem::path& file) {
  // Without O_CREAT, a missing file fails with ENOENT and doesn't count as blocked.
  const int handle = open(file.c_str(), O_WRONLY | O_CLOEXEC);
  const bool isBlocked = handle < 0 && (errno == EISDIR || errno == EACCES);
  if (handle >= 0) close(handle);
  if (!isBlocked) return;
  const std::filesystem::path newPath = SetAside(file);
  WriteLog(LogKind::Warning, fmt::format("Can't write to {}. It was renamed to {}", file.string(), newPath.string()));
}

// Without this, a power cut could undo a rename. Not all file systems support it.
void SyncFolder(const std::filesystem::path& folder) {
  const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (handle < 0) return;
  fsync(handle);
  close(handle);
}

// Readers see either the old content or the new, never a mixture, because the file is complete
// before it is renamed over the old one. The temporary file is in the same folder, since a rename
// can't cross file systems.
void WriteAtomically(const std::filesystem::path& path, std::string_view content, Disk disk) {
  const std::filesystem::path temporary = path.string() + ".new";
  try {
    OpenFile file(temporary, O_WRONLY | O_CREAT | O_TRUNC);
    file.Write(content);
    if (disk == Disk::Wait) file.Sync();  // otherwise the rename might reach the disk before the content does
    RenameIfBlocked(path);
  } catch (...) {
    unlink(temporary.c_str());  // a partial file would use up the last space on a full disk
    throw;
  }
  if (rename(temporary.c_str(), path.c_str()) != 0) Fail("replace", path, errno);
  if (disk == Disk::Wait) SyncFolder(path.parent_path());
}

}  // namespace

std::string ReadFile(const std::filesystem::path& file) {
  return OpenFile(file, O_RDONLY).Read();
}

std::filesystem::path SetAside(const std::filesystem::path& file) {
  std::filesystem::path newPath;
  std::error_code ignored;
  int number = 1;
  // Tries numbers until a name is free: "save.json" becomes "save.damaged-1.json", then
  // "save.damaged-2.json".
  do {
    newPath = file;
    newPath.replace_extension(fmt::format("damaged-{}{}", number++, file.extension().string()));
  } while (std::filesystem::exists(newPath, ignored));
  if (rename(file.c_str(), newPath.c_str()) != 0) Fail("rename", file, errno);
  return newPath;
}

MappedFile::MappedFile(const std::filesystem::path& file) : content(OpenFile(file, O_RDONLY).Map()) {}
MappedFile::~MappedFile() {
  munmap(const_cast<char*>(content.data()), content.size());
}

Files::Files(std::filesystem::path dataFolder, Disk disk) : folder(std::move(dataFolder)), disk(disk) {
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);  // writing will report the problem
}

bool Files::Exists(std::string_view name) const {
  const std::lock_guard lock(pendingWrites->mutex);
  std::error_code ignored;
  return pendingWrites->contents.contains(name) || std::filesystem::exists(folder / name, ignored);
}

std::string Files::Read(std::string_view name) const {
  const std::lock_guard lock(pendingWrites->mutex);
  const auto pending = pendingWrites->contents.find(name);
  // Pending content is newer than the file on the disk, so it takes precedence.
  return pending != pendingWrites->contents.end() ? pending->second : ReadFile(folder / name);
}

bool Files::ContentEquals(std::string_view name, std::string_view content) const {
  try {
    return Exists(name) && Read(name) == content;
  } catch (const FileError&) {
    return false;
  }
}

void Files::Replace(std::string_view name, std::string_view content) const {
  try {
    Write(name, content);
  } catch (const StorageUnavailable&) {
    // Write has released the mutex by the time its exception arrives here, so it can be locked
    // again.
    const std::lock_guard lock(pendingWrites->mutex);
    pendingWrites->contents.insert_or_assign(std::string(name), content);
  }
}

void Files::Write(std::string_view name, std::string_view content) const {
  const std::lock_guard lock(pendingWrites->mutex);
  WriteAtomically(folder / name, content, disk);
  // Only reached after a successful write. If that fails, older pending content is kept.
  pendingWrites->contents.erase(std::string(name));
}

void Files::FlushPending() const {
  const std::lock_guard lock(pendingWrites->mutex);
  auto& pending = pendingWrites->contents;
  // An entry is erased only after it was written. If one fails, the exception leaves it and the
  // remaining ones for a later call.
  for (; !pending.empty(); pending.erase(pending.begin()))
    WriteAtomically(folder / pending.begin()->first, pending.begin()->second, disk);
}

// Writes directly to the end of the file, without a temporary file or pendingWrites, so errors
// reach the caller.
void Files::Append(std::string_view name, std::string_view content) const {
  RenameIfBlocked(folder / name);
  OpenFile(folder / name, O_WRONLY | O_CREAT | O_APPEND).Write(content);
}

void Files::Delete(std::string_view name) const {
  const std::lock_guard lock(pendingWrites->mutex);
  // Otherwise Exists and Read would still find the pending content. A file that is already missing
  // isn't an error.
  pendingWrites->contents.erase(std::string(name));
  const std::filesystem::path path = folder / name;
  if (unlink(path.c_str()) != 0 && errno != ENOENT && errno != ENOTDIR) Fail("delete", path, errno);
}

}  // namespace engine
