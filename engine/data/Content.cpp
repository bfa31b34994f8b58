/*
 * Redirects paths in the content folder to downloaded files. SetDownloadedContent replaces the
 * whole map, and the other functions consult it under the mutex. Paths are returned as copies, so
 * they outlast a replacement of the map.
 */
#include "engine/data/Content.h"

#include <mutex>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

std::mutex mutex;                         // sounds and icons are read on other threads
std::map<fs::path, fs::path> downloaded;  // by shipped path

bool IsInFolder(const fs::path& folder, const fs::path& file) {
  // The slash keeps "maps2/a" out of the folder "maps". The folder itself must be given without a
  // slash at its end.
  return file.string().starts_with(folder.string() + "/");
}

}  // namespace

fs::path ContentFile(const fs::path& shipped) {
  const std::lock_guard lock(mutex);
  const auto found = downloaded.find(shipped);
  return found == downloaded.end() ? shipped : found->second;
}

std::string ReadContent(const fs::path& shipped) {
  return ReadFile(ContentFile(shipped));
}

std::vector<fs::path> ContentFiles(const fs::path& folder) {
  std::vector<fs::path> files;
  if (fs::exists(folder)) {
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
      if (entry.is_regular_file()) files.push_back(entry.path());
    }
  }
  const std::lock_guard lock(mutex);
  for (const auto& [shipped, file] : downloaded) {
    // The scan above has already found the files that exist at their shipped path, so adding them
    // here would list them twice.
    if (IsInFolder(folder, shipped) && !fs::exists(shipped)) files.push_back(shipped);
  }
  return files;
}

void SetDownloadedContent(const std::map<std::string, fs::path>& files) {
  // Built before locking, so that other threads only wait for the move.
  std::map<fs::path, fs::path> byShippedPath;
  for (const auto& [path, file] : files) byShippedPath.emplace(ContentFolder() / path, file);
  const std::lock_guard lock(mutex);
  downloaded = std::move(byShippedPath);
}

}  // namespace engine
