#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

class FileError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
// The folder is missing, full or not accessible.
class StorageUnavailable : public FileError {
 public:
  using FileError::FileError;
};

// Written data always survives a crash of the game. To survive a power cut as well, the call has to wait for the disk.
enum class Disk { Wait, DontWait };

std::string ReadFile(const std::filesystem::path& file);  // the whole file; throws if it is missing

// Renames a file or folder to get it out of the way, and returns its new path in the same folder.
std::filesystem::path SetAside(const std::filesystem::path& file);

// The content of a file, mapped into memory: the system reads it when it is used, and nothing is copied. Such a file
// may be replaced or deleted, but must not be changed.
class MappedFile {
 public:
  explicit MappedFile(const std::filesystem::path& file);
  MappedFile(const MappedFile&) = delete;
  ~MappedFile();
  std::string_view Content() const { return content; }

 private:
  std::string_view content;
};

// The files in the game's data folder, by name. All calls are synchronous and thread-safe. While the folder can't be
// written, Replace keeps the content in memory instead, shared by all copies of this object.
class Files {
 public:
  explicit Files(std::filesystem::path folder, Disk disk = Disk::Wait);  // creates the folder if possible

  const std::filesystem::path& Folder() const { return folder; }
  bool Exists(std::string_view name) const;
  std::string Read(std::string_view name) const;                              // the whole file; throws if it is missing
  bool ContentEquals(std::string_view name, std::string_view content) const;  // also false if the file can't be read
  // Atomic: a crash leaves either the old or the new content. If there is a folder of that name, or a file that the
  // game may not write, it is renamed first.
  void Replace(std::string_view name, std::string_view content) const;
  // The same, but throws instead of keeping the data in memory.
  void Write(std::string_view name, std::string_view content) const;
  void FlushPending() const;  // writes what Replace had to keep in memory
  void Append(std::string_view name, std::string_view content) const;
  void Delete(std::string_view name) const;  // no-op if it is missing

 private:
  struct PendingWrites {
    std::mutex mutex;
    std::map<std::string, std::string, std::less<>> contents;
  };

  std::filesystem::path folder;
  Disk disk;
  std::shared_ptr<PendingWrites> pendingWrites = std::make_shared<PendingWrites>();
};

}  // namespace engine
