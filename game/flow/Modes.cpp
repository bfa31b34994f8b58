/*
 * Keeps the differences between the game modes in one table, and applies the outcome of a fight
 * through it. `RowOf` finds the row by the mode of the location, and `ApplyFightResult` calls that
 * row's function for a victory or a defeat. A victory function updates the progress of its mode
 * and returns the loot, which is then stored in the session's `RunLoot`.
 */
#include "game/flow/Modes.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/combat/HeroStats.h"
#include "game/model/account/SavedGame.h"
#include "game/model/loot/RunLoot.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/tasks/Task.h"

namespace flow {

using app::App;
using app::State;
using config::Location;
using config::Mode;
using model::LootRecipient;

namespace {

model::Loot WinDungeon(const Location& location, const LootRecipient&) {
  model::Hero& hero = App::SavedGame().Hero();
  // Deeds count dungeons from 1: the dungeon with index 0 is reported as 1.
  hero.ReportDeed(model::Deed::BeatDungeonBoss, location.index + 1);
  hero.CompleteDungeon(location.index);  // after the deed, because reports on quests name the hero's latest dungeon
  // This moves the loot out of the same field that `ApplyFightResult` assigns the result to, so it
  // ends up where it was.
  return std::move(app::Session<model::RunLoot>().victoryReward.loot);  // already received when the boss died
}
model::Loot WinTower(const Location& location, const LootRecipient& recipient) {
  // `AsTower` is dereferenced without a check, so the location must be a floor of the tower.
  return app::Session<model::Tower>().OnFloorCleared(*location.AsTower(), recipient);
}
model::Loot WinMaze(const Location& location, const LootRecipient& recipient) {
  return app::Session<model::Maze>().OnBossDefeated(location.index, recipient);
}
// The cast isn't checked at run time. It relies on locations with `Mode::Portals` being of this
// type, so call it just from the functions in that row.
const auto& AsPortal(const Location& location) {
  return static_cast<const config::InvasionPortalsLocation&>(location);
}
model::Loot WinPortal(const Location& location, const LootRecipient& recipient) {
  app::Session<model::InvasionPortals>().OnBossDefeated(AsPortal(location), recipient);
  // The empty result clears the loot in `victoryReward`.
  return {};
}
void LosePortal(const Location& location) {
  app::Session<model::InvasionPortals>().OnHeroDefeated(AsPortal(location));
}

// The game server grants the reward.
model::Loot WinArena(const Location&, const LootRecipient&) {
  app::Session<arena::Arena>().End(online::heroWon);
  return {};
}
void LoseArena(const Location&) {
  app::Session<arena::Arena>().End(online::heroLost);
}

// `NextFloor` returns a pointer, which is null if there is no floor to go on to. The table holds
// this function rather than its result, because the answer changes as the player climbs.
bool HasNextFloor() {
  return app::Session<model::Tower>().NextFloor();
}

constexpr const char* bossSlain = "uilabel_victoryview_bossslainformat";

// One row per mode, as `RowOf` takes the first match. Fields that are left out keep their defaults
// from `ModeRow`: without `lose`, a defeat changes nothing here.
constexpr ModeRow rows[] = {
    {.mode = Mode::Dungeons,
     .afterVictory = State::BossVictory,
     .afterDefeat = State::DefeatedByBoss,
     .screen = State::Menu,
     .win = WinDungeon,
     .victory = {.line = bossSlain,
                 .backIcon = "hall",
                 .back = "uilabel_victoryview_button_map",
                 .next = "uilabel_victoryview_button_next"},
     .defeat = {.back = "", .next = "uilabel_defeatview_button_resume"}},
    {.mode = Mode::Tower,
     .afterVictory = State::TowerVictory,
     .afterDefeat = State::DefeatedByTower,
     .screen = State::Tower,
     .win = WinTower,
     .victory = {.line = "uilabel_victoryview_towerclearedformat",
                 .backIcon = "tower",
                 .back = "location_tower",
                 .next = "uilabel_towerview_button_start",
                 .hasNext = HasNextFloor},
     .defeat = {.line = "uilabel_defeatview_towerdefeateddescription",
                .timeUpLine = "uilabel_defeatview_towertimeover",
                .next = "uilabel_defeatview_button_retry"}},
    {.mode = Mode::Maze,
     .afterVictory = State::MazeVictory,
     .afterDefeat = State::DefeatedByMaze,
     .screen = State::Maze,
     .win = WinMaze,
     .victory = {.line = bossSlain, .backIcon = "maze", .back = "uilabel_victoryview_button_backtomaze"},
     .defeat = {.next = "uilabel_defeatview_button_retry"}},
    {.mode = Mode::Portals,  // the reward is collected at the portals, not on a victory screen
     .afterVictory = State::InvasionPortalsVictory,
     .afterDefeat = State::DefeatedByInvasionPortals,
     .screen = State::InvasionPortals,
     .win = WinPortal,
     .lose = LosePortal},
    {.mode = Mode::Arena,
     .afterVictory = State::ArenaVictory,
     .afterDefeat = State::DefeatedByArena,
     .screen = State::Arena,
     .win = WinArena,
     .lose = LoseArena,
     .victory = {.line = "arena_victory",
                 .backIcon = "arena",
                 .back = "uilabel_victoryview_button_backtoarena",
                 .given = online::RewardSource::ArenaSeasonFightWinReward},
     .defeat = {.line = "arena_defeat", .timeUpLine = "arena_timeover"}},
};

}  // namespace

// The reference stays valid, because the table is static. A mode without a row throws, so a new
// mode needs one before its fights can end.
const ModeRow& RowOf(const Location& location) {
  const auto row = std::ranges::find(rows, location.mode, &ModeRow::mode);
  if (row == std::end(rows))
    throw std::logic_error(fmt::format("There is no row for the game mode {}", engine::NameOf(location.mode)));
  return *row;
}

// Call this once per fight: the victory functions have lasting effects, and a second call would
// report the same dungeon boss again. Any end other than `Won` counts as a defeat, which leaves
// `victoryReward` as it is.
void ApplyFightResult(const Location& location, app::FightEnd end) {
  const ModeRow& row = RowOf(location);
  if (end == app::FightEnd::Won)
    app::Session<model::RunLoot>().victoryReward.loot =
        row.win(location, app::Session<combat::HeroStats>().LootRecipient());
  else if (row.lose)
    row.lose(location);
}

}  // namespace flow
