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
// The folder is missing, full or closed to the game.
class Unreachable : public FileError {
 public:
  using FileError::FileError;
};

// What is written outlasts the game in any case, but a power cut only if somebody has waited for the disk.
enum class Disk { Wait, DontWait };

// Moves what stands there out of the way, with all that it holds, and answers where it lies now: beside it.
std::filesystem::path SetAside(const std::filesystem::path& file);

// What the game keeps in its data folder, by name. Everything is done at once; any thread may call. Where the folder is
// out of reach, what replaces a file is kept in memory instead, for all copies of this object.
class Files {
 public:
  explicit Files(std::filesystem::path folder, Disk disk = Disk::Wait);  // made where it is missing, if that can be

  const std::filesystem::path& Folder() const { return folder; }
  bool Exists(std::string_view name) const;
  std::string Read(std::string_view name) const;                      // the whole file; a missing one is an error
  bool Holds(std::string_view name, std::string_view content) const;  // false also for one that cannot be read
  // A crash leaves the old content or the new, never a mixture. A folder that stands there is set aside, and so is a
  // file that is closed to the game.
  void Replace(std::string_view name, std::string_view content) const;
  void Write(std::string_view name, std::string_view content) const;  // likewise, but an error if it isn't on the disk
  void WriteKept() const;                                             // what could not be written when it was replaced
  void Append(std::string_view name, std::string_view content) const;
  void Delete(std::string_view name) const;  // nothing where it is missing

 private:
  struct Unwritten {
    std::mutex mutex;
    std::map<std::string, std::string, std::less<>> contents;
  };

  std::filesystem::path folder;
  Disk disk;
  std::shared_ptr<Unwritten> unwritten = std::make_shared<Unwritten>();
};

}  // namespace engine
