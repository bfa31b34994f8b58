#pragma once
#include "game/config/StuffTables.h"

namespace fights {

struct Result {
  int fights = 0, won = 0;
  double seconds = 0;  // average length of a won fight
  float cost = 0;      // average fraction of the hero's life lost in a won fight

  float Chance() const { return static_cast<float>(won) / static_cast<float>(fights); }
};

// Simulates fights of a typical hero against opponents of the same level, in the dungeons where they meet.
Result AgainstBosses(const config::StuffTables& stuff, const std::string& hero, int level, int fightsEach);
Result AgainstPacks(const config::StuffTables& stuff, const std::string& hero, int level, int fightsEach);

}  // namespace fights
