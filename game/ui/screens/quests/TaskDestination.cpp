#include "game/ui/screens/quests/TaskDestination.h"

#include <algorithm>

namespace ui {

using app::Event;
using app::Feature;
using enum config::TaskIDs;

namespace {

constexpr TaskDestination destinations[] = {
    {KillNBossesInTheDungeon, Event::GoIntoBattle},
    {LevelUp, Event::GoIntoBattle},
    {KillingNewBossInDungeon, Event::GoIntoBattle},
    {ClearTheFloorOfTheTowerNTimes, Event::ShowTower},
    {UsingNewContentFirstTowerFloor, Event::ShowTower},
    {KillNBossesInTheMaze, Event::ShowMaze},
    {UsingNewContentFirstMazeBoss, Event::ShowMaze},
    {ArenaFightNTimes, Event::ShowArena},
    {SharpenOutfitNTimes, Event::ShowEquipment, Feature::Sharpening},
    {SharpenAllEquipmentForNLevels, Event::ShowEquipment, Feature::Sharpening},
    {CreateNItems, Event::ShowCraft},
    {RecycleNItems, Event::ShowInventory, Feature::Recycling},
    {MakeAnAttemptToImproveTheStoneNTimes, Event::ShowInventory, Feature::Gems},
    {WatchNAd, Event::ShowShop},
    {PurchaseNItems, Event::ShowShop},
    {RefreshMarketNTimes, Event::ShowShop},
};

}  // namespace

const TaskDestination* FindDestination(config::TaskIDs kind) {
  const auto found = std::ranges::find(destinations, kind, &TaskDestination::kind);
  return found == std::end(destinations) ? nullptr : found;
}

Access AccessTo(const TaskDestination& destination) {
  return destination.feature ? AccessTo(*destination.feature) : AccessTo(destination.event);
}

}  // namespace ui
