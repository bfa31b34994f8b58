#pragma once
#include <filesystem>
#include <string>
#include <unordered_map>

namespace engine {

using Terms = std::unordered_map<std::string, std::string>;

// The texts of a language: all files of its folder, one term a line: "key = text". "\n" in a text begins a new line;
// a line that begins with "#" is a comment.
Terms ReadTerms(const std::filesystem::path& folder);

}  // namespace engine
