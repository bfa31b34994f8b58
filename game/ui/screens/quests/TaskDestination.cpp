#include "game/ui/screens/quests/TaskDestination.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/ui/common/Hero.h"

namespace ui {

using app::Event;
using app::Gate;
using enum config::TaskIDs;

namespace {

constexpr TaskDestination destinations[] = {
    {KillNBossesInTheDungeon, Event::GoIntoBattle},
    {LevelUp, Event::GoIntoBattle},
    {KillingNewBossInDungeon, Event::GoIntoBattle},
    {ClearTheFloorOfTheTowerNTimes, Event::ShowTower, Gate::IsTowerOpen},
    {UsingNewContentFirstTowerFloor, Event::ShowTower, Gate::IsTowerOpen},
    {KillNBossesInTheMaze, Event::ShowMaze, Gate::IsMazeOpen},
    {UsingNewContentFirstMazeBoss, Event::ShowMaze, Gate::IsMazeOpen},
    {ArenaFightNTimes,
     Event::ShowArena,
     {},
     [] { return app::Session<arena::Arena>().FirstLevel(); },
     [] { return app::Session<arena::Arena>().IsOpen(); }},
    {SharpenOutfitNTimes, Event::ShowEquipment, Gate::IsCanSharp},
    {SharpenAllEquipmentForNLevels, Event::ShowEquipment, Gate::IsCanSharp},
    {CreateNItems, Event::ShowCraft, Gate::IsOpenCraft},
    {RecycleNItems, Event::ShowInventory, Gate::IsRecycleItemInteractive},
    {MakeAnAttemptToImproveTheStoneNTimes, Event::ShowInventory, Gate::WasSocketingTutorPassed},
    {WatchNAd, Event::ShowShop, Gate::IsOpenShop},
    {PurchaseNItems, Event::ShowShop, Gate::IsOpenShop},
    {RefreshMarketNTimes, Event::ShowShop, Gate::IsOpenShop},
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
