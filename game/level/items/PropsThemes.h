#pragma once
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Random.h"
#include "game/config/LevelClass.h"
#include "game/world/items/CombinationInfo.h"

namespace level {

// The props of a level theme, and which of them may appear together in a room.
struct ThemeInfo {
  config::LevelClass levelClass{};
  std::vector<std::string> names;  // of the props; a combination has a flag for each
  std::vector<world::CombinationInfo> combinations;
  MEMBERS(levelClass, names, combinations)
};

struct PropsThemes {
  std::vector<ThemeInfo> themes;

  static PropsThemes Load();
  const ThemeInfo& Get(config::LevelClass levelClass) const;  // throws if there is none
  MEMBERS(themes)
};

// Picks the props for a new room at random. The last two combinations aren't repeated, and the longer one hasn't been
// seen, the more likely it gets.
class RecentCombinations {
 public:
  world::CombinationInfo GetNextCombination(const ThemeInfo& theme, engine::Random& random);

 private:
  using Weights = std::vector<std::pair<world::CombinationInfo, float>>;
  static constexpr size_t intervalBetweenSame = 2;

  std::map<config::LevelClass, Weights> weights;
  std::deque<world::CombinationInfo> recent;  // of all level themes
};

}  // namespace level
