#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "game/Components.h"
#include "game/combat/HeroStats.h"
#include "game/combat/MonsterStats.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/MonsterRecords.h"
#include "game/config/SkillDefinitions.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/ArenaOpponent.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestWorld.h"

namespace {

using Stats = std::shared_ptr<combat::CreatureStats>;

// With all skills of their class.
Stats MakeHero(const std::string& id) {
  const config::Tables& tables = GameTables();
  const auto hero = combat::StatsFactory(tables).CreateHero(id, 1);
  for (const auto& [skill, group] : tables.playerAttacks.skillGroups) {
    if (group.PlayerClass == hero->playerClass)
      hero->skills.push_back(combat::AttackFactory(tables).GetGameSkill(skill, 1));
  }
  return hero;
}

std::vector<std::shared_ptr<const combat::Attack>> AttacksOf(const combat::CreatureStats& stats) {
  std::vector<std::shared_ptr<const combat::Attack>> all(stats.attacks.begin(), stats.attacks.end());
  all.insert(all.end(), stats.skills.begin(), stats.skills.end());
  return all;
}

// How far apart the attacker and its target are, from centre to centre.
struct Distances {
  float closest;  // they never get closer
  float begin;    // the attack begins as soon as they are this close
};

void ExpectHit(const combat::Attack& attack, const combat::CreatureStats& target, const Distances& distances) {
  EXPECT_GE(distances.begin, distances.closest) << attack.id << " never begins: " << target.id << " is too far away";
  bool hasMoved = false;  // a leap or dash takes the attacker to the target
  for (const combat::AttackPart& part : attack.parts) {
    for (const combat::Payload& payload : part.payloads) {
      const bool fliesToTarget = payload.range > 0;
      if (fliesToTarget || payload.isNoDamage) continue;
      const bool movesAlong = payload.durationType == combat::Payload::DurationTypes::Channeling;
      const float distance = hasMoved || movesAlong ? distances.closest : distances.begin;
      EXPECT_GE(combat::HitDistance(payload.area->Reach(), target.radius), distance)
          << attack.id << " misses: " << target.id << " is too far away when it strikes";
    }
    hasMoved = hasMoved || part.movement > 0;
  }
}

// Hero and boss walk until their basic attacks can begin. From there, the hero must also be able to use all skills.
void ExpectSkillsInReach(const creatures::BaseMonster& boss) {
  const combat::CreatureStats& hero = boss.hero->Stats();
  const float ofHero = boss.AttackDistance(hero.attacks.front()->Reach());
  const float ofBoss = boss.Stats().attacks.front()->Reach();
  for (const auto& skill : hero.skills) {
    if (!skill->NeedsTarget()) continue;
    EXPECT_GE(boss.AttackDistance(skill->Reach()), std::min(ofHero, ofBoss))
        << skill->id << " never begins: " << boss.Stats().id << " doesn't come close enough";
  }
}

void ExpectHitsInBothDirections(const creatures::BaseMonster& monster) {
  const combat::CreatureStats& hero = monster.hero->Stats();
  const float touching = hero.radius + monster.AvoidanceRadius();
  const float closest = std::max(monster.MinHeroDistance(), touching);
  for (const auto& attack : AttacksOf(hero))
    ExpectHit(*attack, monster.Stats(), {.closest = closest, .begin = monster.AttackDistance(attack->Reach())});

  // An arena opponent has the attacks of a hero, and is so fast that it gets closer while the hero steps back.
  const bool isArenaOpponent = dynamic_cast<const creatures::ArenaOpponent*>(&monster) != nullptr;
  if (isArenaOpponent) return;
  if (monster.isBoss) ExpectSkillsInReach(monster);
  for (const auto& attack : AttacksOf(monster.Stats()))
    ExpectHit(*attack, hero, {.closest = closest, .begin = attack->Reach()});
}

}  // namespace

// Whether an attack hits depends on its reach, on the radius of the target, and on how close the hero gets to a monster
// of this size. These numbers are in different tables and templates. If this test fails, two of them no longer fit
// together.
TEST(ReachTest, HeroesAndMonstersHitEachOtherWithAllAttacks) {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  const Stats dwarf = MakeHero("dwarf_male"), drow = MakeHero("drow_female");
  const auto fight = [&](const std::string& path, const Stats& stats, float scale, bool isBoss) {
    auto& monster = engine::Instantiate(*assets.Template("Prefabs/" + path)).Need<creatures::BaseMonster>();
    monster.isBoss = isBoss;
    monster.SetStats(stats);
    monster.Owner().SetScale(scale);
    for (const Stats& hero : {dwarf, drow}) {
      monster.hero = world.Add().Add<creatures::HeroBody>();
      monster.hero->SetStats(hero);
      ExpectHitsInBothDirections(monster);
    }
  };

  const combat::StatsFactory factory(GameTables());
  for (const config::MonsterParametersRow& row : GameTables().monstersParameters) {
    const bool isBoss = row.Class == config::MonsterClass::Special;
    const auto stats = isBoss ? factory.CreateMonster(row.Id, row.Level, isBoss)
                              : factory.GetEliteMonster(row.Id, row.Level);  // the largest of its kind
    fight(row.ResourcesPath, stats, stats->maxScale, isBoss);
  }
  fight("Monsters/arena_dwarf", dwarf, 1, true);
  fight("Monsters/arena_drow", drow, 1, true);
}
