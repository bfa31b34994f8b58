#include "game/model/modes/Tower.h"

#include "game/config/Locations.h"
#include "game/config/RewardChestItem.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/loot/CompactLoot.h"
#include "game/model/save/Save.h"

namespace model {

// Returns the hero's progress in the save. Saves of earlier versions have it in `TowerObsolete` instead.
static save::Tower& ProgressOf(Hero& hero) {
  save::Progress& saved = hero.Record().Progress;
  const save::Dungeon old = saved.TowerObsolete.value_or(save::Dungeon());
  if (!saved.Tower) saved.Tower.emplace();
  save::Tower& tower = *saved.Tower;
  if (tower.Timer == 0) tower.Timer = old.Timer;

  // Negative numbers in a damaged save would lock all floors.
  tower.MaxUnlocked = std::max(0, tower.MaxUnlocked);
  tower.MaxCompleted = std::max(-1, tower.MaxCompleted);

  // A record that was never used has 0 in both numbers. A hero who has cleared floor 0 has reached floor 1.
  const bool isUnused = tower.MaxUnlocked == 0 && tower.MaxCompleted == 0;
  if (isUnused) {
    const bool hasOldProgress = old.Max != 0 || old.Current != 0;
    tower.MaxUnlocked = old.Max;
    tower.MaxCompleted = hasOldProgress ? old.Current : -1;  // -1: the hero hasn't cleared any floor
  }
  return tower;
}

Tower::Tower(Account& account, model::LootRules& loot)
    : account(account),
      hero(account.SelectedHero()),
      tables(hero.Context().tables),
      loot(loot),
      progress(ProgressOf(hero)),
      tokens(hero, config::TokenTypesEnum::Tower, progress.Timer) {}

// Where the hero is

int Tower::TopFloorIndex() const {
  return static_cast<int>(tables.TowerFloors.Count()) - 1;
}

int Tower::NextFloorIndex() const {
  return progress.MaxCompleted + 1;  // the save has the last floor that the hero has cleared in this climb
}

const config::TowerLocation* Tower::NextFloor() const {
  return tables.TowerFloors.Find(NextFloorIndex());
}

int Tower::HighestFloorIndex() const {
  return std::min(progress.MaxUnlocked, TopFloorIndex());  // the tower may have had more floors in earlier tables
}

void Tower::GoToFloor(int index) {
  const int aboveTheTop = TopFloorIndex() + 1;
  const int next = std::clamp(index, 0, aboveTheTop);
  progress.MaxCompleted = next - 1;
  const int reached = std::min(next, TopFloorIndex());  // there is no floor above the top
  progress.MaxUnlocked = std::max(progress.MaxUnlocked, reached);
  hero.Context().MarkChanged();
}

// What the hero does

Loot Tower::RewardOf(const config::TowerLocation& floor, const LootRecipient& recipient) const {
  return loot.GetTowerLoot(tables.TowerRewards.At(floor.Id), recipient);
}

bool Tower::HasRoomForRewards(int floors) const {
  int kept = 0;
  for (int floor = NextFloorIndex(); floor < NextFloorIndex() + floors; ++floor) {
    for (const config::RewardChestItem* chest : tables.TowerRewards.At(tables.TowerFloors.At(floor).Id).RewardChests) {
      const bool isGear = chest->Row.Type == config::RewardChestRow::TypeEnum::Equipment;
      const auto wanted = account.AutoOperationLootSetting.GetSetting(chest->Rarity());
      if (isGear && wanted == AutoOperationLootSetting::ActionType::None) ++kept;
    }
  }
  return kept == 0 || kept < hero.Inventory.FreeSpace();  // the monsters may drop another piece first
}

Loot Tower::OnFloorCleared(const config::TowerLocation& floor, const LootRecipient& recipient) {
  const bool isHeroStillThere = floor.Index == NextFloorIndex();
  if (!isHeroStillThere) return {};
  Loot won = RewardOf(floor, recipient);
  Grant(won, account, "tower_loot");
  GoToFloor(floor.Index + 1);
  hero.Context().analytics.ReportEvent("tower_floor_clean", {{"floor", floor.Index}});
  return won;
}

Loot Tower::DoBlitz(const LootRecipient& recipient) {
  const int highest = HighestFloorIndex();
  Loot won;
  for (int floor = NextFloorIndex(); floor < highest; ++floor) {
    for (LootPiece& entry : RewardOf(tables.TowerFloors.At(floor), recipient)) won.push_back(std::move(entry));
  }
  won = CompactLoot(won);
  Grant(won, account, "tower_loot");
  GoToFloor(highest);
  const int lastSkipped = highest - 1;
  hero.Context().analytics.ReportEvent("tower_blitz", {{"floor", lastSkipped}});
  return won;
}

void Tower::DoReset() {
  tokens.DecreaseTokens(1, "tower");
  GoToFloor(0);
  hero.Context().analytics.ReportEvent("tower_reset");
}

}  // namespace model
