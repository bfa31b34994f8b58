#pragma once
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Random.h"
#include "game/config/LevelClass.h"
#include "game/world/things/CombinationInfo.h"

namespace world {

// Which props a kind of location has, and which of them may stand together in a room.
struct ThemeInfo {
  config::LevelClass levelClass{};
  std::vector<std::string> names;  // one for each flag of a combination
  std::vector<CombinationInfo> combinations;
  MEMBERS(levelClass, names, combinations)
};

struct PropsThemes {
  std::vector<ThemeInfo> themes;

  static PropsThemes Load();
  const ThemeInfo& Get(config::LevelClass levelClass) const;  // an error if there is none
  MEMBERS(themes)
};

// Draws a combination for a new room. The last two don't come again, and what was long not seen becomes more likely.
class RecentCombinations {
 public:
  CombinationInfo GetNextCombination(const ThemeInfo& theme, engine::Random& random);

 private:
  using Weights = std::vector<std::pair<CombinationInfo, float>>;
  static constexpr size_t intervalBetweenSame = 2;

  std::map<config::LevelClass, Weights> weights;
  std::deque<CombinationInfo> last;  // of all kinds of location together
};

}  // namespace world
