/*
 * Reads lists of assets into two maps, from address to path and from label to addresses, and
 * answers lookups from them. Several files can be read into the same maps, but an address that
 * occurs twice, even in different files, throws.
 */
#include "engine/assets/Addresses.h"

#include <fmt/format.h>

#include <fstream>

#include "engine/core/Text.h"

namespace engine {

void Addresses::Read(const std::filesystem::path& file) {
  std::ifstream in(file);
  for (std::string line; std::getline(in, line);) {
    const std::vector<std::string_view> words = Words(line);
    if (words.size() < 2) throw std::runtime_error(fmt::format("{}: missing path in \"{}\"", file.string(), line));
    const std::string address(words[0]);
    if (!paths.emplace(address, words[1]).second)
      throw std::runtime_error(fmt::format("{}: two assets have the address {}", file.string(), address));
    for (size_t i = 2; i < words.size(); ++i) labels[std::string(words[i])].push_back(address);
  }
}

std::vector<std::string> Addresses::Find(std::string_view key) const {
  // Labels come first: a key that is both a label and an address returns the assets with that
  // label.
  if (auto label = labels.find(key); label != labels.end()) return label->second;
  if (paths.contains(key)) return {std::string(key)};
  return {};
}

const std::string& Addresses::PathOf(std::string_view address) const {
  if (auto found = paths.find(address); found != paths.end()) return found->second;
  throw std::invalid_argument(fmt::format("no asset has the address \"{}\"", address));
}

}  // namespace engine
