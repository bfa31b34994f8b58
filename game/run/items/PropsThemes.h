#pragma once
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Random.h"
#include "game/config/Theme.h"
#include "game/world/items/CombinationInfo.h"

namespace run {

// The props of a theme, and which of them may appear together in a room.
struct ThemeProps {
  config::Theme theme{};
  std::vector<std::string> names;  // of the props; a combination has a flag for each
  std::vector<world::CombinationInfo> combinations;
  KEYED_MEMBERS(("levelClass", theme), ("names", names), ("combinations", combinations))
};

struct PropsThemes {
  std::vector<ThemeProps> themes;

  static PropsThemes Load();
  const ThemeProps& Get(config::Theme theme) const;  // throws if there is none
  MEMBERS(themes)
};

// Picks the props for a new room at random. The last two combinations aren't repeated, and the longer one hasn't been
// seen, the more likely it gets.
class RecentCombinations {
 public:
  world::CombinationInfo GetNextCombination(const ThemeProps& props, engine::Random& random);

 private:
  using Weights = std::vector<std::pair<world::CombinationInfo, float>>;
  static constexpr size_t intervalBetweenSame = 2;

  std::map<config::Theme, Weights> weights;
  std::deque<world::CombinationInfo> recent;  // of all themes
};

}  // namespace run
