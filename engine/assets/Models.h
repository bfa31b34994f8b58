#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/shapes/Model.h"

namespace engine {

// The models below content/models, by their path there: "monsters/goblin_melee". Each is read when it is first asked
// for, and stays for the run.
class Models {
 public:
  explicit Models(std::filesystem::path folder);
  static Models& Shipped();  // those of the game

  const Model& Get(std::string_view path);  // an error if there is none, or if it cannot be read
  std::vector<std::string> Paths() const;   // of all there are, sorted

 private:
  std::filesystem::path folder;
  std::map<std::string, std::unique_ptr<Model>, std::less<>> known;
};

}  // namespace engine
