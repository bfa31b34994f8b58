#include "game/run/KillReward.h"

#include <cmath>
#include <limits>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/loot/RunLoot.h"
#include "game/model/save/Save.h"
#include "game/run/items/LootDrop.h"

namespace run {

using app::App;
using creatures::BaseMonster;

int ExperienceForKill(float experience, float multiplier, int levelsAbove) {
  const int all = static_cast<int>(experience * multiplier);
  if (levelsAbove <= 0) return all;
  const float factor = std::max(0.05f, std::pow(0.8f, static_cast<float>(levelsAbove)));
  return static_cast<int>(std::ceil(factor * static_cast<float>(all)));
}

bool NeedsScrolls(const model::Hero& hero, const config::Location& location) {
  return hero.Scrolls() < location.scrollsAmount;
}

KillReward DecideReward(const Kill& kill, const config::Location& location, const app::Gates& gates) {
  KillReward reward;

  // To win, the hero must usually beat the boss. In some game modes, they must beat all monsters.
  reward.isPartOfVictory = kill.isBoss || location.mustKillAll;
  reward.endsFight = location.mustKillAll ? kill.isLastInRoom : kill.isBoss;

  // New players don't find any loot until a lesson explains it. The boss of the tutorial comes earlier, but has some.
  reward.isForTutorialBoss = kill.isBoss && gates.Applies(app::LessonRule::FirstBossIsSpecial);
  const bool findsLoot = gates.IsOpen(app::Feature::LootOfMonsters) || reward.isForTutorialBoss;
  const bool isPaidLater = location.rewardsAfterFight;  // by the game mode, when the fight is over
  reward.hasLoot = findsLoot && !isPaidLater;
  reward.hasScroll = reward.hasLoot && !kill.isBoss && kill.isLastOfPack && kill.needsScrolls;
  return reward;
}

namespace {

Kill KillOf(const BaseMonster& monster, const model::Hero& hero) {
  const auto enemies = creatures::MonstersIn(*monster.CurrentRoom()).All();
  return {.isBoss = monster.isBoss,
          .isLastOfPack = monster.pack && monster.pack->IsLast(monster),
          .isLastInRoom = std::ranges::none_of(enemies, &BaseMonster::IsAvailable),
          .needsScrolls = NeedsScrolls(hero, *monster.Game().Location())};
}

// Experience

int ExperienceFor(const model::Hero& hero, const BaseMonster& monster) {
  const bool isLevelBased = App::Service<config::Tables>().uniqueConstants.EnableLevelBasedExperience;
  const int levelsAbove = isLevelBased ? hero.Level() - monster.Game().Location()->level : 0;
  const float multiplier = app::Session<combat::HeroStats>().GetExpMultiplier();
  return ExperienceForKill(monster.Stats().experience, multiplier, levelsAbove);
}

// The first boss is worth exactly one level, however much experience that takes. Returns this amount.
int AddLevel(model::Hero& hero) {
  constexpr int levels = 1;
  const int before = hero.Experience();
  hero.AddExperienceLevelClamped(std::numeric_limits<int>::max(), levels);
  return hero.Experience() - before;
}

void AddExperience(model::Hero& hero, int gained) {
  hero.AddExperience(gained);
  // While another screen covers the run, the player doesn't see what the hero gains, and gets a report later.
  if (!App::Game().isRunVisible) hero.Record().awayExperience += gained;
}

// Monsters that are part of a victory only pay when the fight is won. Otherwise, players could begin the same floor of
// the tower again and again, and quit before its last monster dies.
void GrantExperience(model::Hero& hero, const BaseMonster& monster, const KillReward& reward) {
  int& ofVictory = app::Session<model::RunLoot>().victoryReward.experience;
  if (reward.isForTutorialBoss) {
    ofVictory = AddLevel(hero);
    return;
  }
  const int gained = ExperienceFor(hero, monster);
  if (!reward.isPartOfVictory) return AddExperience(hero, gained);
  ofVictory += gained;
  if (reward.endsFight) AddExperience(hero, ofVictory);
}

// Usually, the last monster of each pack drops a scroll. But before their first boss, heroes don't find any, and earn
// them with experience instead: they have none at level 1, and all that the portal needs at level 3.
void UpdateBeginnerScrolls(model::Hero& hero, const config::Location& location) {
  const bool isBeforeFirstBoss = App::Service<app::Gates>().Applies(app::LessonRule::ScrollsForExperience);
  if (!isBeforeFirstBoss) return;
  const auto& experience = App::Service<config::Tables>().levelingExperience;
  const float start = experience.At(1), end = experience.At(3);
  const float progress = std::clamp((static_cast<float>(hero.Experience()) - start) / (end - start), 0.0f, 1.0f);
  hero.SetScrolls(static_cast<int>(static_cast<float>(location.scrollsAmount) * progress));
}

// Loot

void DropBossLoot(model::Hero& hero, const BaseMonster& boss, bool isTutorialBoss) {
  auto& runLoot = app::Session<model::RunLoot>();
  const model::LootRecipient recipient = app::Session<combat::HeroStats>().LootRecipient();
  model::Loot& loot = runLoot.victoryReward.loot;  // the victory screen shows it, and also what was sold of it
  loot = isTutorialBoss
             ? runLoot.lootRules.GetLootFirstBoss(recipient)
             : runLoot.lootRules.GetDungeonBossLoot(*boss.Game().Location(), recipient, hero.rolls.Take("boss"));
  LootDrop::GiveAndShowDrop(loot, boss.Position());
}

void DropMonsterLoot(const BaseMonster& monster, bool hasScroll) {
  model::Loot loot =
      app::Session<model::RunLoot>().lootRules.TakeEarnedLoot(app::Session<combat::HeroStats>().LootRecipient());
  if (hasScroll) loot.push_back(model::ScrollLoot(1));
  LootDrop::Drop(loot, monster.Position());
}

void DropLoot(model::Hero& hero, const BaseMonster& monster, const KillReward& reward) {
  if (!reward.hasLoot) return;
  if (monster.isBoss)
    DropBossLoot(hero, monster, reward.isForTutorialBoss);
  else
    DropMonsterLoot(monster, reward.hasScroll);
}

}  // namespace

void RewardKill(BaseMonster& monster) {
  app::Game& game = monster.Game();
  if (monster.isBoss && !app::Session<creatures::HeroBody>().IsAlive()) return;
  model::Hero& hero = App::SavedGame().Hero();
  const KillReward reward = DecideReward(KillOf(monster, hero), *game.Location(), App::Service<app::Gates>());
  GrantExperience(hero, monster, reward);
  UpdateBeginnerScrolls(hero, *game.Location());

  // The worth of all kills adds up until it is enough for gold or gear. A monster's worth is its experience.
  const int worth = static_cast<int>(monster.Stats().experience);
  app::Session<model::RunLoot>().lootRules.credit.Add(worth, app::Session<combat::HeroStats>().LootRecipient());

  if (monster.isBoss) {
    hero.Context().analytics.ReportEvent(
        game.Location()->bossKilledEvent,
        {{"boss_id", monster.Id()}, {"boss_type", engine::NameOf(monster.MonsterClass())}});
  }
  game.onKillRewarded.Raise();
  DropLoot(hero, monster, reward);
  if (reward.endsFight) game.fight.Win();
}

}  // namespace run
