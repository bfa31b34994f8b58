#pragma once
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

class FileError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
class AccessRefused : public FileError {
 public:
  using FileError::FileError;
};

// What the game keeps in its data folder, by name. Everything is done at once; any thread may call.
class Files {
 public:
  explicit Files(std::filesystem::path folder);  // made where it is missing

  const std::filesystem::path& Folder() const { return folder; }
  bool Exists(std::string_view name) const;
  std::string Read(std::string_view name) const;  // the whole file; a missing one is an error
  // A crash leaves the old content or the new, never a mixture.
  void Replace(std::string_view name, std::string_view content) const;
  void Append(std::string_view name, std::string_view content) const;
  void Delete(std::string_view name) const;  // nothing where it is missing

 private:
  std::filesystem::path folder;
};

}  // namespace engine
