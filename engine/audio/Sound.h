#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/audio/Recipe.h"

namespace engine {

// A sound that the game can play. The build has rendered it to one or more files. If there are several, they are
// slightly different versions, called takes, and one of them is chosen at random.
struct Sound {
  Recipe recipe;
  bool isMusic = false;
  std::vector<std::filesystem::path> takes;
};

// All sounds of the game by name: those in content/sounds/recipes, and the music in content/music.
using Sounds = std::map<std::string, Sound>;
Sounds ReadSounds(const std::filesystem::path& content);  // logs recipes that it can't read

}  // namespace engine
