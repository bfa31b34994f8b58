/*
 * Maps kinds of tasks to the event that leads to their place, and tells whether the hero may go
 * there yet. FindWay searches the table and IsOpen weighs up one row of it. Levels and the arena's
 * presence are functions, asked anew at each check, so the table itself can be constant.
 */
#include "game/ui/screens/quests/TaskWay.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/ui/things/Hero.h"

namespace ui {

using app::Gate;
namespace events = app::events;
using enum config::TaskIDs;

namespace {

// What a row leaves out falls back to the defaults of TaskWay: no gate, level 0, and there at any
// time. The arena has an empty gate just to reach the fields behind it.
constexpr TaskWay ways[] = {
    {KillNBossesInTheDungeon, events::GoIntoBattle},
    {LevelUp, events::GoIntoBattle},
    {KillingNewBossInDungeon, events::GoIntoBattle},
    {ClearTheFloorOfTheTowerNTimes, events::ShowTower, Gate::IsTowerOpen, model::Tower::FirstLevel},
    {UsingNewContentFirstTowerFloor, events::ShowTower, Gate::IsTowerOpen, model::Tower::FirstLevel},
    {KillNBossesInTheMaze, events::ShowMaze, Gate::IsMazeOpen, model::Maze::FirstLevel},
    {UsingNewContentFirstMazeBoss, events::ShowMaze, Gate::IsMazeOpen, model::Maze::FirstLevel},
    {ArenaFightNTimes,
     events::ShowArena,
     {},
     [] { return app::Session<arena::Arena>().FirstLevel(); },
     [] { return app::Session<arena::Arena>().IsOpen(); }},
    {SharpenOutfitNTimes, events::ShowEquipment, Gate::IsCanSharp},
    {SharpenAllEquipmentForNLevels, events::ShowEquipment, Gate::IsCanSharp},
    {CreateNItems, events::ShowCraft, Gate::IsOpenCraft},
    {RecycleNItems, events::ShowInventory, Gate::IsRecycleItemInteractive},
    {MakeAnAttemptToImproveTheStoneNTimes, events::ShowInventory, Gate::WasSocketingTutorPassed},
    {WatchNAd, events::ShowShop, Gate::IsOpenShop},
    {PurchaseNItems, events::ShowShop, Gate::IsOpenShop},
    {RefreshMarketNTimes, events::ShowShop, Gate::IsOpenShop},
};

}  // namespace

const TaskWay* FindWay(config::TaskIDs kind) {
  const auto found = std::ranges::find(ways, kind, &TaskWay::kind);
  return found == std::end(ways) ? nullptr : found;
}

bool IsOpen(const TaskWay& way) {
  const bool isTaught = !way.gate || app::App::Service<app::Gates>().IsOpen(*way.gate);
  // The order matters for the arena: its first level is asked for only if it is open. A hero of
  // exactly the first level gets in.
  return way.isThere() && isTaught && Hero().Level() >= way.firstLevel();
}

}  // namespace ui
