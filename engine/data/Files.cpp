#include "engine/data/Files.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>
#include <utility>

#include "engine/core/Log.h"

namespace engine {

namespace {

[[noreturn]] void Fail(std::string_view action, const std::filesystem::path& path, int error) {
  const std::string text =
      fmt::format("Can't {} {}: {}", action, path.string(), std::generic_category().message(error));
  constexpr int outOfReach[] = {EACCES, EPERM, EROFS, ENOSPC, EDQUOT, ENOENT, ENOTDIR};
  if (std::ranges::find(outOfReach, error) != std::end(outOfReach)) throw Unreachable(text);
  throw FileError(text);
}

class OpenFile {
 public:
  OpenFile(std::filesystem::path path, int flags) : path(std::move(path)) {
    handle = open(this->path.c_str(), flags | O_CLOEXEC, 0600);
    if (handle < 0) Fail("open", this->path, errno);
  }
  OpenFile(const OpenFile&) = delete;
  ~OpenFile() { close(handle); }

  std::string Read() {
    std::string content;
    char piece[1 << 16];
    while (true) {
      const ssize_t count = read(handle, piece, sizeof piece);
      if (count == 0) return content;
      if (count > 0)
        content.append(piece, static_cast<size_t>(count));
      else if (errno != EINTR)
        Fail("read", path, errno);
    }
  }
  void Write(std::string_view content) {
    while (!content.empty()) {
      const ssize_t count = write(handle, content.data(), content.size());
      if (count >= 0)
        content.remove_prefix(static_cast<size_t>(count));
      else if (errno != EINTR)
        Fail("write", path, errno);
    }
  }
  void ReachDisk() {
    if (fsync(handle) != 0) Fail("write", path, errno);
  }

 private:
  std::filesystem::path path;
  int handle;
};

// Gets a folder, or a file that belongs to another user, out of the way. Somebody may still need it, so it is renamed
// rather than deleted.
void ClearWay(const std::filesystem::path& file) {
  const int handle = open(file.c_str(), O_WRONLY | O_CLOEXEC);
  const bool isClosed = handle < 0 && (errno == EISDIR || errno == EACCES);
  if (handle >= 0) close(handle);
  if (!isClosed) return;
  const std::filesystem::path aside = SetAside(file);
  WriteLog(LogKind::Warning, fmt::format("Can't write to {}. It was renamed to {}", file.string(), aside.string()));
}

void WriteWhole(const std::filesystem::path& path, std::string_view content, Disk disk) {
  const std::filesystem::path fresh = path.string() + ".new";
  try {
    OpenFile file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
    file.Write(content);
    if (disk == Disk::Wait) file.ReachDisk();  // otherwise the rename might reach the disk before the content does
    ClearWay(path);
  } catch (...) {
    unlink(fresh.c_str());  // a partial file would use up the last space on a full disk
    throw;
  }
  if (rename(fresh.c_str(), path.c_str()) != 0) Fail("replace", path, errno);
}

}  // namespace

std::filesystem::path SetAside(const std::filesystem::path& file) {
  std::filesystem::path aside;
  std::error_code unreachable;
  int number = 1;
  do {
    aside = file;
    aside.replace_extension(fmt::format("damaged-{}{}", number++, file.extension().string()));
  } while (std::filesystem::exists(aside, unreachable));
  if (rename(file.c_str(), aside.c_str()) != 0) Fail("rename", file, errno);
  return aside;
}

Files::Files(std::filesystem::path dataFolder, Disk disk) : folder(std::move(dataFolder)), disk(disk) {
  std::error_code writingWillTell;
  std::filesystem::create_directories(folder, writingWillTell);
}

bool Files::Exists(std::string_view name) const {
  const std::lock_guard lock(unwritten->mutex);
  std::error_code unreachable;
  return unwritten->contents.contains(name) || std::filesystem::exists(folder / name, unreachable);
}

std::string Files::Read(std::string_view name) const {
  const std::lock_guard lock(unwritten->mutex);
  const auto kept = unwritten->contents.find(name);
  return kept != unwritten->contents.end() ? kept->second : OpenFile(folder / name, O_RDONLY).Read();
}

bool Files::Holds(std::string_view name, std::string_view content) const {
  try {
    return Exists(name) && Read(name) == content;
  } catch (const FileError&) {
    return false;
  }
}

void Files::Replace(std::string_view name, std::string_view content) const {
  try {
    Write(name, content);
  } catch (const Unreachable&) {
    const std::lock_guard lock(unwritten->mutex);
    unwritten->contents.insert_or_assign(std::string(name), content);
  }
}

void Files::Write(std::string_view name, std::string_view content) const {
  const std::lock_guard lock(unwritten->mutex);
  WriteWhole(folder / name, content, disk);
  unwritten->contents.erase(std::string(name));
}

void Files::WriteKept() const {
  const std::lock_guard lock(unwritten->mutex);
  auto& kept = unwritten->contents;
  for (; !kept.empty(); kept.erase(kept.begin())) WriteWhole(folder / kept.begin()->first, kept.begin()->second, disk);
}

void Files::Append(std::string_view name, std::string_view content) const {
  ClearWay(folder / name);
  OpenFile(folder / name, O_WRONLY | O_CREAT | O_APPEND).Write(content);
}

void Files::Delete(std::string_view name) const {
  const std::lock_guard lock(unwritten->mutex);
  unwritten->contents.erase(std::string(name));
  const std::filesystem::path path = folder / name;
  if (unlink(path.c_str()) != 0 && errno != ENOENT && errno != ENOTDIR) Fail("delete", path, errno);
}

}  // namespace engine
