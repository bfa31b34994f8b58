#pragma once
#include <functional>

#include "game/config/StuffTables.h"
#include "game/model/account/Character.h"
#include "tests/support/TestContext.h"

namespace fights {

struct TypicalHero {
  TypicalHero(const config::StuffTables& stuff, const std::string& id, int level);
  TestContext context;
  model::Character hero;
};

struct Result {
  int fights = 0, won = 0;
  double seconds = 0;  // average length of a won fight
  float cost = 0;      // average fraction of the hero's life lost in a won fight

  float Chance() const { return static_cast<float>(won) / static_cast<float>(fights); }
};

// Simulates fights of a hero against opponents of the same level, in the dungeons where they meet.
Result AgainstBosses(
    const config::StuffTables& stuff, const model::Character& hero, int fightsEach,
    const std::function<bool(const std::string& boss)>& isIncluded = [](const std::string&) { return true; });
Result AgainstPacks(const config::StuffTables& stuff, const model::Character& hero, int fightsEach);

}  // namespace fights
