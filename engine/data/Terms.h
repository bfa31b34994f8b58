#pragma once
#include <filesystem>
#include <string>
#include <unordered_map>

namespace engine {

using Terms = std::unordered_map<std::string, std::string>;

// Reads the texts of a language from all files in its folder. Each line has the form "key = text". Lines that start
// with "#" are comments. In a text, "\n" is a line break, and "\_" a space at which a line never breaks: "3\_of\_14".
Terms ReadTerms(const std::filesystem::path& folder);

}  // namespace engine
