#pragma once
#include <filesystem>
#include <string>
#include <unordered_map>

namespace engine {

using Terms = std::unordered_map<std::string, std::string>;

// Reads the texts of a language from all files in its folder. Each line has the form "key = text", with "\n" for line
// breaks. Lines that start with "#" are comments.
Terms ReadTerms(const std::filesystem::path& folder);

}  // namespace engine
