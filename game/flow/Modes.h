#pragma once
#include "game/config/Locations.h"
#include "game/model/loot/LootInfo.h"
#include "game/ui/screens/results/DefeatedInterface.h"
#include "game/ui/screens/results/VictoryInterface.h"

namespace app {
enum class FightEnd;
}
namespace model {
struct Finder;
}

namespace flow {

// What differs between the ways to fight: the states that tell how it has ended, where one goes from there, what a
// victory brings and changes, and what the player reads of it.
struct ModeRow {
  config::Mode mode;
  const char *won, *lost, *fallen;  // lost to a boss, or to anybody else
  const char* home;
  model::Loot (*win)(const config::DungeonLocation& location, const model::Finder& finder);
  void (*lose)(const config::DungeonLocation& location) = nullptr;
  void (*callOff)() = nullptr;  // a fight whose foe doesn't come; without it, that is a fault of the game
  ui::Victory victory{};
  ui::Defeat defeat{};
};

const ModeRow& RowOf(const config::DungeonLocation& location);
void BookFight(const config::DungeonLocation& location, app::FightEnd end);

}  // namespace flow
