#include "game/model/modes/Tower.h"

#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"

namespace model {

namespace {

// Older saves have this elsewhere, or not at all.
save::Tower& ProgressOf(Character& hero) {
  save::Progress& progress = hero.Record().Progress;
  const auto& old = progress.TowerObsolete;
  save::Tower& tower = progress.Tower ? *progress.Tower : progress.Tower.emplace();
  if (tower.Timer == 0 && old) tower.Timer = old->Timer;
  if (tower.MaxUnlocked != 0 || tower.MaxCompleted != 0) return tower;
  const bool isKept = old && (old->Max != 0 || old->Current != 0);
  tower.MaxUnlocked = isKept ? old->Max : 0;
  tower.MaxCompleted = isKept ? old->Current : -1;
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

int Tower::MaxUnlockedFloorIndex() const {
  return progress.MaxUnlocked;
}
int Tower::MaxCompletedFloorIndex() const {
  return progress.MaxCompleted;
}

void Tower::SetMaxCompletedFloorIndex(int value) {
  progress.MaxCompleted = std::clamp(value, -1, static_cast<int>(stuff.TowerDungeons.Count()) - 1);
  const int next = NextFloor() ? progress.MaxCompleted + 1 : progress.MaxCompleted;
  progress.MaxUnlocked = std::max(progress.MaxUnlocked, next);
  Changed();
}

const config::TowerLocation* Tower::NextFloor() const {
  return stuff.TowerDungeons.Find(progress.MaxCompleted + 1);
}

void Tower::Changed() {
  hero.Context().Changed();
  OnChanged.RaiseEach();
}

Loot Tower::RewardOf(const config::TowerLocation& floor, const Finder& finder) const {
  return loot.GetTowerLoot(stuff.TowerRewards.At(floor.Id), finder);
}

Loot Tower::OnFloorCleared(const config::TowerLocation& floor, const Finder& finder) {
  if (floor.Index != progress.MaxCompleted + 1) return {};
  Loot won = RewardOf(floor, finder);
  Grant(won, account, "tower_loot");
  SetMaxCompletedFloorIndex(floor.Index);
  hero.Context().analytics.Did("tower_floor_clean", {{"floor", floor.Index}});
  return won;
}

Loot Tower::DoBlitz(const Finder& finder) {
  Loot won;
  for (int floor = progress.MaxCompleted + 1; floor < progress.MaxUnlocked; ++floor) {
    for (LootInfo& entry : RewardOf(stuff.TowerDungeons.At(floor), finder)) won.push_back(std::move(entry));
  }
  won = LootManager::CompactLoot(won);
  Grant(won, account, "tower_loot");
  progress.MaxCompleted = progress.MaxUnlocked - 1;
  Changed();
  hero.Context().analytics.Did("tower_blitz", {{"floor", progress.MaxCompleted}});
  return won;
}

void Tower::DoReset() {
  tokens.DecreaseTokens(1, "tower");
  progress.MaxCompleted = -1;
  Changed();
  hero.Context().analytics.Did("tower_reset");
}

}  // namespace model
