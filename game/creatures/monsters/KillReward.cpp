/*
 * Pays out a killed monster: experience, scrolls, loot and, if the kill decides the fight, the
 * win. `RewardKill` drives the steps, which change the hero's character and the session's
 * `Balance`. Their order matters: experience comes first because the beginner's scroll count is
 * derived from it, and scrolls come before loot because a pack only drops one while the hero still
 * lacks some. The win comes last, when `VictoryReward` already includes this kill.
 */
#include "game/creatures/monsters/KillReward.h"

#include <cmath>
#include <limits>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/PlayerModel.h"
#include "game/config/StuffTables.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/model/save/Save.h"
#include "game/world/items/LootableItem.h"

namespace creatures {

using app::App;

// Each level above takes off a fifth, down to 5% from 14 levels on. Rounding up keeps a small
// reward from vanishing: 10 experience at 3 levels above gives 0.512 * 10 = 5.12, so 6.
int ExperienceForKill(float experience, float multiplier, int levelsAbove) {
  const int all = static_cast<int>(experience * multiplier);
  if (levelsAbove <= 0) return all;
  const float factor = std::max(0.05f, std::pow(0.8f, static_cast<float>(levelsAbove)));
  return static_cast<int>(std::ceil(factor * static_cast<float>(all)));
}

// Rounds down, so the full number is only reached at the end of the range. With bounds of 0 and
// 200, 150 experience and 5 needed scrolls, 0.75 * 5 = 3.75 gives 3. The two table entries must
// differ, as their difference is the divisor.
int BeginnerScrolls(const model::Character& hero, int needed) {
  constexpr int level = 3;
  const auto& experience = App::Service<config::StuffTables>().LevelingExperience;
  const float start = experience.At(1), end = experience.At(level);
  const float progress = std::clamp((static_cast<float>(hero.Experience) - start) / (end - start), 0.0f, 1.0f);
  return static_cast<int>(static_cast<float>(needed) * progress);
}

// False for a monster without a spawn point. It skips the monster itself, so the answer doesn't
// depend on whether that still counts as available.
bool IsLastOfPack(const BaseMonster& monster) {
  return monster.SpawnPoint && std::ranges::none_of(monster.SpawnPoint->enemies, [&](auto& other) {
           return other && other != &monster && other->IsAvailable();
         });
}

namespace {

bool IsOpen(app::Gate gate) {
  return App::Service<app::Gates>().IsOpen(gate);
}

// The very first boss is worth exactly one level.
int GrantExperience(model::Character& hero, const BaseMonster& monster) {
  const model::ActionPause pause(App::Data().Player());  // gains from fights aren't actions of the player
  if (monster.IsBoss && IsOpen(app::Gate::IsFirstBossTutorial)) {
    // The amount asked for is only an upper limit that the clamp cuts down, so the real gain has
    // to be measured.
    const int oldExperience = hero.Experience;
    hero.AddExperienceLevelClamped(std::numeric_limits<int>::max(), 1);
    return hero.Experience - oldExperience;
  }
  const app::Game& game = monster.Game();
  const bool isLevelBased = App::Service<config::StuffTables>().UniqueConstants.EnableLevelBasedExperience;
  // A difference of 0 switches the reduction off. Otherwise the location's level counts, not the
  // monster's.
  const int gained =
      ExperienceForKill(monster.Parameters().Experience, game.Player()->PlayerParameters()->GetExpMultiplier(),
                        isLevelBased ? hero.Level() - game.Location()->Level : 0);
  hero.AddExperience(gained);
  return gained;
}

void UpdateBeginnerScrolls(model::Character& hero, app::Game& game) {
  const int needed = game.Location()->ScrollsAmount;
  if (!IsOpen(app::Gate::IsUseExpToPortalSlider) || hero.CurrentScrolls >= needed) return;
  // Replaces the count instead of adding to it, because it is computed from the total experience.
  hero.CurrentScrolls = BeginnerScrolls(hero, needed);
  game.OnScrollFound.Raise();
}

// The last monster of each pack drops a scroll until the hero has enough.
bool NeedToSpawnScroll(const BaseMonster& monster, const model::Character& hero) {
  return hero.CurrentScrolls < monster.Game().Location()->ScrollsAmount && IsLastOfPack(monster);
}

void SpawnAndEquipLoot(const BaseMonster& monster, const model::Character& hero) {
  const bool isFirstBoss = monster.IsBoss && IsOpen(app::Gate::IsFirstBossTutorial);
  if (!isFirstBoss && !IsOpen(app::Gate::IsSpawnMobLoot)) return;
  app::Game& game = monster.Game();
  model::Balance& balance = app::Session<model::Balance>();
  if (monster.IsBoss) {
    // Leaves before any loot is drawn, so `VictoryReward.Loot` stays untouched.
    if (game.Location()->RewardsAfterFight) return;
    const model::LootRecipient recipient = game.Player()->LootRecipient();
    balance.VictoryReward.Loot = isFirstBoss ? balance.LootManager.GetLootFirstBoss(recipient)
                                             : balance.LootManager.GetDungeonBossLoot(*game.Location(), recipient);
    return world::LootableItem::GiveAndShowDrop(balance.VictoryReward.Loot, monster.Position());
  }
  model::Loot loot =
      balance.LootManager.GetUndistributedLoot(model::LootManager::Rest::Stays, game.Player()->LootRecipient());
  const bool hasScroll = NeedToSpawnScroll(monster, hero);
  if (hasScroll) loot.push_back(model::ScrollLootInfo(1));
  const bool isGearKept = hasScroll;  // even if the bag is full
  world::LootableItem::Drop(loot, monster.Position(), isGearKept);
}

}  // namespace

void RewardKill(BaseMonster& monster) {
  app::Game& game = monster.Game();
  // If the hero and the boss die together, there is neither a reward nor a win. Ordinary monsters
  // still pay out.
  if (monster.IsBoss && !game.Player()->IsAlive()) return;
  model::Character& hero = App::Data().Hero();
  model::Balance& balance = app::Session<model::Balance>();
  const config::DungeonLocation& location = *game.Location();
  const int gained = GrantExperience(hero, monster);
  if (!game.Player()->IsRunVisible()) App::Data().Player().Record().AwayExperience += gained;
  UpdateBeginnerScrolls(hero, game);
  if (monster.IsBoss || location.MustKillAll) balance.VictoryReward.Experience += gained;
  // The plain value, without the hero's multiplier or the level reduction. It is added before this
  // kill's loot is drawn.
  const int worth = static_cast<int>(monster.Parameters().Experience);
  balance.LootManager.AppendKilledMonsterWorth(worth, game.Player()->LootRecipient());
  if (monster.IsBoss)
    hero.Context().analytics.ReportEvent(
        location.BossKilledEvent, {{"boss_id", monster.Id()}, {"boss_type", engine::NameOf(monster.MonsterClass())}});
  game.OnKill.Raise();
  SpawnAndEquipLoot(monster, hero);
  // Where all must be killed, even a boss's death doesn't win while others in the room are
  // available.
  if (location.MustKillAll ? !monster.CurrentRoom()->HasAvailableMonsters() : monster.IsBoss) game.Fight.Win();
}

}  // namespace creatures
