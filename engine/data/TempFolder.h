/*
 * Creates a folder with a unique name among the system's temporary files, and deletes it with its
 * contents in the destructor.
 */
#pragma once
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <system_error>

namespace engine {

// A temporary folder that is deleted with this object.
struct TempFolder {
  TempFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "buried_king_XXXXXX").string();
    // Replaces the six X in place, so name then holds the real path.
    if (!mkdtemp(name.data())) throw std::runtime_error("Can't create " + name);
    path = name;
  }
  TempFolder(const TempFolder&) = delete;
  ~TempFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
  }

  std::filesystem::path path;
};

}  // namespace engine
