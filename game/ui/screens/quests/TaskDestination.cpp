#include "game/ui/screens/quests/TaskDestination.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/ui/common/Hero.h"

namespace ui {

using app::Gate;
namespace events = app::events;
using enum config::TaskIDs;

namespace {

constexpr TaskDestination destinations[] = {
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

const TaskDestination* FindDestination(config::TaskIDs kind) {
  const auto found = std::ranges::find(destinations, kind, &TaskDestination::kind);
  return found == std::end(destinations) ? nullptr : found;
}

bool IsOpen(const TaskDestination& destination) {
  const bool isUnlocked = !destination.gate || app::App::Service<app::Gates>().IsOpen(*destination.gate);
  return destination.isEnabled() && isUnlocked && Hero().Level() >= destination.firstLevel();
}

}  // namespace ui
