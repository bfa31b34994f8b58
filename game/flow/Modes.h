#pragma once
#include "game/config/Locations.h"
#include "game/model/loot/LootInfo.h"

namespace app {
enum class FightEnd;
}
namespace model {
struct Finder;
}

namespace flow {

// What differs between the ways to fight: the states that tell how it has ended, where one goes from there, and what a
// victory brings and changes.
struct ModeRow {
  config::Mode mode;
  const char *won, *lost, *fallen;  // lost to a boss, or to anybody else
  const char* home;
  model::Loot (*win)(const config::DungeonLocation& location, const model::Finder& finder);
  void (*lose)(const config::DungeonLocation& location) = nullptr;
};

const ModeRow& RowOf(const config::DungeonLocation& location);
void BookFight(const config::DungeonLocation& location, app::FightEnd end);

}  // namespace flow
