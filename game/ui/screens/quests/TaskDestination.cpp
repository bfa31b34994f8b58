/*
 * Knows for each kind of task which event leads to its place and what has to be open there.
 * FindDestination looks up the row of a kind, and AccessTo judges whether the hero can use it yet.
 * Levels are given as functions, so the table is constant while they follow the hero's current
 * equipment.
 */
#include "game/ui/screens/quests/TaskDestination.h"

#include <algorithm>

#include "game/ui/common/Hero.h"

namespace ui {

using app::Event;
using app::Feature;
using enum config::TaskIDs;

namespace {

int LevelForSharpening() {
  // Without a next level for sharpening, 0 stands for no demand on the hero's level.
  return Hero().equipment.LevelForSharpening().value_or(0);
}

// There are no gems before the first socket, which is that of the weapon.
int LevelForGems() {
  return Hero().equipment.At(config::GearTypeEnum::Weapon).sockets[0].levelUnlock;
}

constexpr TaskDestination destinations[] = {
    {KillNBossesInTheDungeon, Event::GoIntoBattle},
    {LevelUp, Event::GoIntoBattle},
    {KillingNewBossInDungeon, Event::GoIntoBattle},
    {ClearTheFloorOfTheTowerNTimes, Event::ShowTower},
    {UsingNewContentFirstTowerFloor, Event::ShowTower},
    {KillNBossesInTheMaze, Event::ShowMaze},
    {UsingNewContentFirstMazeBoss, Event::ShowMaze},
    {ArenaFightNTimes, Event::ShowArena},
    {SharpenOutfitNTimes, Event::ShowEquipment, Feature::Sharpening, LevelForSharpening},
    {SharpenAllEquipmentForNLevels, Event::ShowEquipment, Feature::Sharpening, LevelForSharpening},
    {CreateNItems, Event::ShowCraft},
    {RecycleNItems, Event::ShowInventory, Feature::Recycling},
    {MakeAnAttemptToImproveTheStoneNTimes, Event::ShowInventory, Feature::Gems, LevelForGems},
    {WatchNAd, Event::ShowShop},
    {PurchaseNItems, Event::ShowShop},
    {RefreshMarketNTimes, Event::ShowShop},
};

}  // namespace

const TaskDestination* FindDestination(config::TaskIDs kind) {
  // Searches the rows in order. The pointer leads into the constant table, so it stays valid and
  // nobody has to free it.
  const auto found = std::ranges::find(destinations, kind, &TaskDestination::kind);
  return found == std::end(destinations) ? nullptr : found;
}

Access AccessTo(const TaskDestination& destination) {
  // A feature takes the place of the event's own access, they aren't both asked. Its refusal goes
  // first; the level is looked at only once that is open.
  const Access access = destination.feature ? AccessTo(*destination.feature) : AccessTo(destination.event);
  return access.IsOpen() ? FromLevel(destination.firstLevel()) : access;
}

}  // namespace ui
