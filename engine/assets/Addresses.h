#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Maps the addresses of assets, such as "Monsters/boss_brine", to the paths of their templates. Assets that are loaded
// together share a label. The build writes the list, one line per asset: its address, its path and any labels.
class Addresses {
 public:
  void Read(const std::filesystem::path& file);  // adds to the addresses read so far

  // The addresses of all assets with this label, in the order of the list. An address returns just itself.
  std::vector<std::string> Find(std::string_view key) const;
  const std::string& PathOf(std::string_view address) const;  // throws if the address is unknown

 private:
  std::map<std::string, std::string, std::less<>> paths;
  std::map<std::string, std::vector<std::string>, std::less<>> labels;
};

}  // namespace engine
