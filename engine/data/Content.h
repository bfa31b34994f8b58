#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace engine {

// The actual location of a content file. `shipped` is its path in the content folder, but a newer version may have been
// downloaded elsewhere, so always look up content files here.
std::filesystem::path ContentFile(const std::filesystem::path& shipped);
std::string ReadContent(const std::filesystem::path& shipped);  // the whole file at its actual location
// All content files in a folder and its subfolders, as paths in the content folder. Includes downloaded files that
// weren't shipped with the game.
std::vector<std::filesystem::path> ContentFiles(const std::filesystem::path& folder);

// Sets the downloaded files by their path relative to the content folder. Replaces the previous set.
void SetDownloadedContent(const std::map<std::string, std::filesystem::path>& files);

}  // namespace engine
