#include "game/flow/Modes.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/creatures/hero/Player.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/tasks/Task.h"

namespace flow {

using app::App;
namespace states = app::states;
using config::DungeonLocation;
using config::Mode;
using model::Finder;

namespace {

model::Loot WinRoad(const DungeonLocation& location, const Finder&) {
  model::Character& hero = App::Data().Hero();
  hero.CompleteLocation(location.Index);
  hero.Did(model::Deed::BeatKing, location.Index + 1);
  return std::move(app::Session<model::Balance>().Spoils.Treasure);  // he has it since the king fell
}
model::Loot WinTower(const DungeonLocation& location, const Finder& finder) {
  auto won = app::Session<model::Tower>().OnFloorCleared(*location.Floor(), finder);
  App::Data().Hero().Did(model::Deed::ClearTowerFloor);
  return won;
}
model::Loot WinMaze(const DungeonLocation& location, const Finder& finder) {
  auto won = app::Session<model::Maze>().OnBossDefeated(location.Index, finder);
  App::Data().Hero().Did(model::Deed::BeatMazeBoss);
  return won;
}
const auto& AsPortal(const DungeonLocation& location) {
  return static_cast<const config::InvasionPortalsLocation&>(location);
}
model::Loot WinPortal(const DungeonLocation& location, const Finder& finder) {
  app::Session<model::InvasionPortals>().OnBossDefeated(AsPortal(location), finder);
  return {};
}
void LosePortal(const DungeonLocation& location) {
  app::Session<model::InvasionPortals>().OnPlayerDefeated(AsPortal(location));
}

// What it brings is told by the game server.
model::Loot WinArena(const DungeonLocation&, const Finder&) {
  app::Session<arena::Arena>().End(online::ArenaFightResultEnum::BotLoss);
  return {};
}
void LoseArena(const DungeonLocation&) {
  app::Session<arena::Arena>().End(online::ArenaFightResultEnum::BotWin);
}

constexpr ModeRow rows[] = {
    {Mode::Road, states::BossVictory, states::DefeatedByBoss, states::Death, states::Menu, WinRoad},
    {Mode::Tower, states::TowerVictory, states::DefeatedByTower, states::DefeatedByTower, states::Tower, WinTower},
    {Mode::Maze, states::MazeVictory, states::DefeatedByMaze, states::DefeatedByMaze, states::Maze, WinMaze},
    {Mode::Portals, states::InvasionPortalsVictory, states::DefeatedByInvasionPortals,
     states::DefeatedByInvasionPortals, states::InvasionPortals, WinPortal, LosePortal},
    {Mode::Arena, states::ArenaVictory, states::DefeatedByArena, states::DefeatedByArena, states::Arena, WinArena,
     LoseArena},
};

}  // namespace

const ModeRow& RowOf(const DungeonLocation& location) {
  const auto row = std::ranges::find(rows, location.Mode, &ModeRow::mode);
  if (row == std::end(rows))
    throw std::logic_error(fmt::format("Nobody knows how a fight of the kind {} ends", engine::NameOf(location.Mode)));
  return *row;
}

void BookFight(const DungeonLocation& location, app::FightEnd end) {
  const ModeRow& row = RowOf(location);
  if (end == app::FightEnd::Won)
    app::Session<model::Balance>().Spoils.Treasure = row.win(location, App::Game().Player()->LootFinder());
  else if (row.lose)
    row.lose(location);
}

}  // namespace flow
