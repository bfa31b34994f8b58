#include "game/model/modes/Tower.h"

#include <algorithm>

#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/loot/CompactLoot.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Task.h"

namespace model {

// Returns the hero's progress in the save. Saves of earlier versions have it in `towerObsolete` instead.
static save::Tower& ProgressOf(Hero& hero) {
  save::Progress& saved = hero.Record().progress;
  const save::Dungeon old = saved.towerObsolete.value_or(save::Dungeon());
  if (!saved.tower) saved.tower.emplace();
  save::Tower& tower = *saved.tower;
  if (tower.timer == 0) tower.timer = old.timer;

  // Negative numbers in a damaged save would lock all floors.
  tower.maxUnlocked = std::max(0, tower.maxUnlocked);
  tower.maxCompleted = std::max(-1, tower.maxCompleted);

  // A record that was never used has 0 in both numbers. A hero who has cleared floor 0 has reached floor 1.
  const bool isUnused = tower.maxUnlocked == 0 && tower.maxCompleted == 0;
  if (isUnused) {
    const bool hasOldProgress = old.max != 0 || old.current != 0;
    tower.maxUnlocked = old.max;
    tower.maxCompleted = hasOldProgress ? old.current : -1;  // -1: the hero hasn't cleared any floor
  }
  return tower;
}

Tower::Tower(Account& account, model::LootRules& loot)
    : account(account),
      hero(account.SelectedHero()),
      tables(hero.Context().tables),
      loot(loot),
      progress(ProgressOf(hero)),
      tokens(hero, config::TokenTypesEnum::Tower, progress.timer) {}

// Where the hero is

int Tower::TopFloorIndex() const {
  return static_cast<int>(tables.towerFloors.Count()) - 1;
}

int Tower::NextFloorIndex() const {
  return progress.maxCompleted + 1;  // the save has the last floor that the hero has cleared in this climb
}

const config::TowerLocation* Tower::NextFloor() const {
  return tables.towerFloors.Find(NextFloorIndex());
}

int Tower::HighestFloorIndex() const {
  return std::min(progress.maxUnlocked, TopFloorIndex());  // the tower may have had more floors in earlier tables
}

void Tower::GoToFloor(int index) {
  const int aboveTheTop = TopFloorIndex() + 1;
  const int next = std::clamp(index, 0, aboveTheTop);
  progress.maxCompleted = next - 1;
  const int reached = std::min(next, TopFloorIndex());  // there is no floor above the top
  progress.maxUnlocked = std::max(progress.maxUnlocked, reached);
  hero.Context().MarkChanged();
}

// What the hero does

Loot Tower::RewardOf(const config::TowerLocation& floor, const LootRecipient& recipient) const {
  return loot.GetTowerLoot(tables.towerRewards.At(floor.id), recipient, hero.rolls.Take("tower"));
}

Loot Tower::OnFloorCleared(const config::TowerLocation& floor, const LootRecipient& recipient) {
  const bool isHeroStillThere = floor.index == NextFloorIndex();
  if (!isHeroStillThere) return {};
  Loot won = RewardOf(floor, recipient);
  Grant(won, account, "tower_loot");
  GoToFloor(floor.index + 1);
  hero.ReportDeed(Deed::ClearTowerFloor);
  hero.Context().analytics.ReportEvent("tower_floor_clean", {{"floor", floor.index}});
  return won;
}

Loot Tower::DoBlitz(const LootRecipient& recipient) {
  const int highest = HighestFloorIndex();
  Loot won;
  for (int floor = NextFloorIndex(); floor < highest; ++floor) {
    for (LootPiece& entry : RewardOf(tables.towerFloors.At(floor), recipient)) won.push_back(std::move(entry));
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
