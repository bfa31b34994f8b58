#include "game/model/modes/Tower.h"

#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/loot/CompactLoot.h"
#include "game/model/save/Save.h"

namespace model {

// Returns the hero's progress in the save.
static save::Tower& ProgressOf(Character& hero) {
  save::Progress& saved = hero.Record().Progress;
  const auto& old = saved.TowerObsolete;  // where earlier versions have saved it
  if (!saved.Tower) saved.Tower.emplace();
  save::Tower& tower = *saved.Tower;
  if (tower.Timer == 0 && old) tower.Timer = old->Timer;

  // Negative numbers in a damaged save would lock all floors.
  tower.MaxUnlocked = std::max(0, tower.MaxUnlocked);
  tower.MaxCompleted = std::max(-1, tower.MaxCompleted);

  // Completing floor 0 unlocks floor 1. So if both are 0, the save doesn't contain them.
  const bool isMissing = tower.MaxUnlocked == 0 && tower.MaxCompleted == 0;
  if (isMissing) {
    const bool hasOldProgress = old && (old->Max != 0 || old->Current != 0);
    tower.MaxUnlocked = hasOldProgress ? old->Max : 0;
    tower.MaxCompleted = hasOldProgress ? old->Current : -1;  // -1: none
  }
  return tower;
}

Tower::Tower(Player& account, model::LootManager& loot)
    : account(account),
      hero(account.GetSelectedCharacter()),
      stuff(hero.Context().stuff),
      loot(loot),
      progress(ProgressOf(hero)),
      tokens(hero, config::TokenTypesEnum::Tower, progress.Timer) {}

int Tower::MaxUnlockedFloorIndex() const {
  const int top = static_cast<int>(stuff.TowerDungeons.Count()) - 1;
  return std::min(progress.MaxUnlocked, top);  // the tower may have had more floors when the hero climbed it
}

int Tower::MaxCompletedFloorIndex() const {
  return progress.MaxCompleted;
}

void Tower::SetMaxCompletedFloorIndex(int value) {
  const int top = static_cast<int>(stuff.TowerDungeons.Count()) - 1;
  progress.MaxCompleted = std::clamp(value, -1, top);
  const int next = std::min(NextFloorIndex(), top);  // above the top, there is no floor to unlock
  progress.MaxUnlocked = std::max(progress.MaxUnlocked, next);
  NotifyChanged();
}

const config::TowerLocation* Tower::NextFloor() const {
  return stuff.TowerDungeons.Find(NextFloorIndex());
}

void Tower::NotifyChanged() {
  hero.Context().MarkChanged();
  OnChanged.RaiseSafely();
}

Loot Tower::RewardOf(const config::TowerLocation& floor, const LootRecipient& recipient) const {
  return loot.GetTowerLoot(stuff.TowerRewards.At(floor.Id), recipient);
}

Loot Tower::OnFloorCleared(const config::TowerLocation& floor, const LootRecipient& recipient) {
  const bool isHeroStillThere = floor.Index == NextFloorIndex();
  if (!isHeroStillThere) return {};
  Loot won = RewardOf(floor, recipient);
  Grant(won, account, "tower_loot");
  SetMaxCompletedFloorIndex(floor.Index);
  hero.Context().analytics.ReportEvent("tower_floor_clean", {{"floor", floor.Index}});
  return won;
}

Loot Tower::DoBlitz(const LootRecipient& recipient) {
  Loot won;
  for (int floor = NextFloorIndex(); floor < MaxUnlockedFloorIndex(); ++floor) {
    for (LootInfo& entry : RewardOf(stuff.TowerDungeons.At(floor), recipient)) won.push_back(std::move(entry));
  }
  won = CompactLoot(won);
  Grant(won, account, "tower_loot");
  progress.MaxCompleted = MaxUnlockedFloorIndex() - 1;
  NotifyChanged();
  hero.Context().analytics.ReportEvent("tower_blitz", {{"floor", progress.MaxCompleted}});
  return won;
}

void Tower::DoReset() {
  tokens.DecreaseTokens(1, "tower");
  progress.MaxCompleted = -1;
  NotifyChanged();
  hero.Context().analytics.ReportEvent("tower_reset");
}

}  // namespace model
