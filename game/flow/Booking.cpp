/*
 * Books the outcome of a fight, choosing the rules by the concrete type of the location.
 * `BookFight` hands victories to `Win`, which lets the model of the tower, the maze or the portals
 * react, or else completes the location for the hero. A defeat only matters to the portals;
 * elsewhere, it changes nothing here.
 */
#include "game/flow/Booking.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/tasks/Task.h"

namespace flow {

using app::App;

namespace {

void Win(const config::DungeonLocation& location) {
  const model::Finder finder = App::Game().Player()->LootFinder();
  model::Character& hero = App::Data().Hero();
  // A reference, so that the loot assigned below ends up in the balance itself. The other branches
  // leave the treasure as it is.
  model::Loot& treasure = App::Game().Balance().Spoils.Treasure;
  if (const auto* floor = dynamic_cast<const config::TowerLocation*>(&location)) {
    treasure = app::Session<model::Tower>().OnFloorCleared(*floor, finder);
    hero.Did(model::Deed::ClearTowerFloor);
  } else if (const auto* maze = dynamic_cast<const config::MazeLocation*>(&location)) {
    treasure = app::Session<model::Maze>().OnBossDefeated(*maze, finder);
    hero.Did(model::Deed::BeatMazeBoss);
  } else if (const auto* portal = dynamic_cast<const config::InvasionPortalsLocation*>(&location)) {
    app::Session<model::InvasionPortals>().OnBossDefeated(*portal, finder);
  } else if (!dynamic_cast<const config::ArenaLocation*>(&location)) {
    // Whatever has no type of its own above counts as a dungeon. A victory in the arena books
    // nothing here.
    hero.CompleteLocation(location.Index);
    // Indices start at 0, but the deed counts from 1: beating the king of location 0 reports 1.
    hero.Did(model::Deed::BeatKing, location.Index + 1);
  }
}

}  // namespace

void BookFight(const config::DungeonLocation& location, app::FightEnd end) {
  if (end == app::FightEnd::Won) return Win(location);
  if (const auto* portal = dynamic_cast<const config::InvasionPortalsLocation*>(&location))
    app::Session<model::InvasionPortals>().OnPlayerDefeated(*portal);
}

}  // namespace flow
