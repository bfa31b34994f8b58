#include "game/ui/screens/quests/TaskDestination.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/ui/common/Hero.h"

namespace ui {

using app::Event;
using app::Feature;
using enum config::TaskIDs;

namespace {

constexpr TaskDestination destinations[] = {
    {KillNBossesInTheDungeon, Event::GoIntoBattle},
    {LevelUp, Event::GoIntoBattle},
    {KillingNewBossInDungeon, Event::GoIntoBattle},
    {ClearTheFloorOfTheTowerNTimes, Event::ShowTower, Feature::Tower},
    {UsingNewContentFirstTowerFloor, Event::ShowTower, Feature::Tower},
    {KillNBossesInTheMaze, Event::ShowMaze, Feature::Maze},
    {UsingNewContentFirstMazeBoss, Event::ShowMaze, Feature::Maze},
    {ArenaFightNTimes,
     Event::ShowArena,
     {},
     [] { return app::Session<arena::Arena>().FirstLevel(); },
     [] { return app::Session<arena::Arena>().IsOpen(); }},
    {SharpenOutfitNTimes, Event::ShowEquipment, Feature::Sharpening},
    {SharpenAllEquipmentForNLevels, Event::ShowEquipment, Feature::Sharpening},
    {CreateNItems, Event::ShowCraft, Feature::Crafting},
    {RecycleNItems, Event::ShowInventory, Feature::Recycling},
    {MakeAnAttemptToImproveTheStoneNTimes, Event::ShowInventory, Feature::Gems},
    {WatchNAd, Event::ShowShop, Feature::Shop},
    {PurchaseNItems, Event::ShowShop, Feature::Shop},
    {RefreshMarketNTimes, Event::ShowShop, Feature::Shop},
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
