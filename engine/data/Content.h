#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace engine {

// Where a file of the content lies that was shipped there, or joins those that were: a newer one may have been fetched
// in its place. Whoever reads content asks here.
std::filesystem::path ContentFile(const std::filesystem::path& shipped);
std::string ReadContent(const std::filesystem::path& shipped);  // the whole file; a missing one is an error
// All files in a folder and below, by the places where they were shipped or would have been.
std::vector<std::filesystem::path> ContentFiles(const std::filesystem::path& folder);

// Where they lie, by their paths below the content folder. These count from now on, and no others.
void UseFetched(const std::map<std::string, std::filesystem::path>& files);

}  // namespace engine
