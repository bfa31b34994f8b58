#pragma once
#include "game/config/StuffTables.h"

namespace fights {

struct Result {
  int fights = 0, won = 0;
  double seconds = 0;  // of a fight that was won, on average
  float cost = 0;      // the share of his life that it took

  float Chance() const { return static_cast<float>(won) / static_cast<float>(fights); }
};

// A typical hero against the foes of his level, in the dungeons where he meets them.
Result AgainstBosses(const config::StuffTables& stuff, const std::string& hero, int level, int fightsEach);
Result AgainstPacks(const config::StuffTables& stuff, const std::string& hero, int level, int fightsEach);

}  // namespace fights
