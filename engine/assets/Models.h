#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/shapes/Model.h"

namespace engine {

// Loads models by their path in content/models, such as "monsters/goblin_melee". Each model is read on first use and
// then cached.
class Models {
 public:
  explicit Models(std::filesystem::path folder);
  static Models& Shipped();  // the game's own models

  const Model& Get(std::string_view path);  // throws if the model is missing or can't be read
  std::vector<std::string> Paths() const;   // all models, sorted

 private:
  std::filesystem::path folder;
  std::map<std::string, std::unique_ptr<Model>, std::less<>> loaded;
};

}  // namespace engine
