#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Where assets lie that are asked for by address. The build lists them, a line each: the asset's own address, the path
// of its template, and labels that it shares with others.
class Addresses {
 public:
  void Read(const std::filesystem::path& file);  // adds to what is known

  // The own addresses of all that a label stands for, in their order in the list; an own address stands for itself.
  std::vector<std::string> Find(std::string_view key) const;
  const std::string& PathOf(std::string_view address) const;  // an error if nothing has it

 private:
  std::map<std::string, std::string, std::less<>> paths;
  std::map<std::string, std::vector<std::string>, std::less<>> labels;
};

}  // namespace engine
