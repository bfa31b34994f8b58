#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace engine {

std::string ReadFile(const std::filesystem::path& file);  // the whole of it; a missing one is an error

// Where a file of the content lies that was shipped there, or joins those that were: a newer one may have been fetched
// in its place. Whoever reads content asks here.
std::filesystem::path ContentFile(const std::filesystem::path& shipped);
std::string ReadContent(const std::filesystem::path& shipped);  // the whole file, from there
// All files in a folder and below, by the places where they were shipped or would have been.
std::vector<std::filesystem::path> ContentFiles(const std::filesystem::path& folder);

// Where they lie, by their paths below the content folder. These count from now on, and no others.
void UseFetched(const std::map<std::string, std::filesystem::path>& files);

}  // namespace engine
