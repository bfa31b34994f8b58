#include "game/model/modes/Tower.h"

#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/loot/CompactLoot.h"
#include "game/model/save/Save.h"

namespace model {

namespace {

// Older saves have the progress in `TowerObsolete`, or not at all.
save::Tower& ProgressOf(Character& hero) {
  save::Progress& progress = hero.Record().Progress;
  const auto& old = progress.TowerObsolete;
  save::Tower& tower = progress.Tower ? *progress.Tower : progress.Tower.emplace();
  tower.MaxUnlocked = std::max(0, tower.MaxUnlocked);  // negative in a damaged save, which would lock all floors
  tower.MaxCompleted = std::max(-1, tower.MaxCompleted);
  if (tower.Timer == 0 && old) tower.Timer = old->Timer;
  const bool isMissing = tower.MaxUnlocked == 0 && tower.MaxCompleted == 0;  // completing floor 0 unlocks floor 1
  if (!isMissing) return tower;
  const bool hasOldProgress = old && (old->Max != 0 || old->Current != 0);
  tower.MaxUnlocked = hasOldProgress ? old->Max : 0;
  tower.MaxCompleted = hasOldProgress ? old->Current : -1;
  return tower;
}

}  // namespace

Tower::Tower(Player& account, model::LootManager& loot)
    : account(account),
      hero(account.GetSelectedCharacter()),
      stuff(hero.Context().stuff),
      loot(loot),
      progress(ProgressOf(hero)),
      tokens(hero, config::TokenTypesEnum::Tower, progress.Timer) {}

// The tables may have fewer floors than when the hero climbed them.
int Tower::MaxUnlockedFloorIndex() const {
  return std::min(progress.MaxUnlocked, static_cast<int>(stuff.TowerDungeons.Count()) - 1);
}
int Tower::MaxCompletedFloorIndex() const {
  return progress.MaxCompleted;
}

void Tower::SetMaxCompletedFloorIndex(int value) {
  progress.MaxCompleted = std::clamp(value, -1, static_cast<int>(stuff.TowerDungeons.Count()) - 1);
  const int next = NextFloor() ? progress.MaxCompleted + 1 : progress.MaxCompleted;
  progress.MaxUnlocked = std::max(progress.MaxUnlocked, next);
  NotifyChanged();
}

const config::TowerLocation* Tower::NextFloor() const {
  return stuff.TowerDungeons.Find(progress.MaxCompleted + 1);
}

void Tower::NotifyChanged() {
  hero.Context().MarkChanged();
  OnChanged.RaiseSafely();
}

Loot Tower::RewardOf(const config::TowerLocation& floor, const LootRecipient& recipient) const {
  return loot.GetTowerLoot(stuff.TowerRewards.At(floor.Id), recipient);
}

Loot Tower::OnFloorCleared(const config::TowerLocation& floor, const LootRecipient& recipient) {
  if (floor.Index != progress.MaxCompleted + 1) return {};
  Loot won = RewardOf(floor, recipient);
  Grant(won, account, "tower_loot");
  SetMaxCompletedFloorIndex(floor.Index);
  hero.Context().analytics.ReportEvent("tower_floor_clean", {{"floor", floor.Index}});
  return won;
}

Loot Tower::DoBlitz(const LootRecipient& recipient) {
  Loot won;
  for (int floor = progress.MaxCompleted + 1; floor < MaxUnlockedFloorIndex(); ++floor) {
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
