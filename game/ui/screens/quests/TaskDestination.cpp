#include "game/ui/screens/quests/TaskDestination.h"

#include <algorithm>
#include <vector>

#include "game/config/Tables.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"

namespace ui {

using app::Event;
using app::Feature;
using enum config::TaskIDs;

namespace {

// The level at which the hero can sharpen one of their slots again. 0 if all are as sharp as possible.
int LevelForSharpening() {
  const config::SharpnessSteps& steps = Tables().sharpening;
  std::vector<int> levels;
  for (const auto& [type, slot] : Hero().equipment.Cells()) {
    if (!steps.IsMaxSharpness(slot.sharpness)) levels.push_back(steps.GetStep(slot.sharpness + 1).requiredLevel);
  }
  return levels.empty() ? 0 : std::ranges::min(levels);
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
  const auto found = std::ranges::find(destinations, kind, &TaskDestination::kind);
  return found == std::end(destinations) ? nullptr : found;
}

Access AccessTo(const TaskDestination& destination) {
  const Access access = destination.feature ? AccessTo(*destination.feature) : AccessTo(destination.event);
  return access.IsOpen() ? FromLevel(destination.firstLevel()) : access;
}

}  // namespace ui
