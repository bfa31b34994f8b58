#include "tools/fights/Balance.h"

#include <algorithm>

#include "game/combat/Monster.h"
#include "game/combat/PlayerModel.h"
#include "game/combat/making/CreatureFactory.h"
#include "game/config/StuffManager.h"
#include "game/model/account/Character.h"
#include "game/model/account/TypicalHero.h"
#include "tests/support/Surroundings.h"
#include "tools/fights/Fighter.h"

namespace fights {

namespace {

using Foes = std::vector<std::shared_ptr<combat::Monster>>;

struct Fought {
  bool won = false;
  double seconds = 0;
  float cost = 0;
};

// The player drinks a potion whenever the hero has less than half their life and the cooldown allows it.
Fought FightOut(std::shared_ptr<combat::PlayerModel> numbers, const Foes& foes, engine::Random& random) {
  constexpr float step = 1.0f / 30;
  constexpr double longest = 300, betweenPotions = 10;
  static const std::shared_ptr<const combat::BuffEffect> potion = combat::Healing();

  Fighter hero(numbers, random);
  std::vector<Fighter> monsters;
  for (const auto& foe : foes) monsters.emplace_back(foe, random);
  Fighter::Side against, alone{&hero};
  for (Fighter& monster : monsters) against.push_back(&monster);

  double now = 0, nextPotion = 0;
  const auto isAlive = [](const Fighter* fighter) { return fighter->IsAlive(); };
  while (hero.IsAlive() && now < longest && std::ranges::any_of(against, isAlive)) {
    now += step;
    if (now > nextPotion && numbers->CurrentLife() < numbers->MaximumLife() / 2) {
      hero.Use(potion, now);
      nextPotion = now + betweenPotions;
    }
    hero.Act(now, step, against);
    for (Fighter* monster : against) {
      if (monster->IsAlive()) monster->Act(now, step, alone);
    }
  }
  return {hero.IsAlive() && now < longest, now, 1 - numbers->CurrentLife() / numbers->MaximumLife()};
}

template <class MakeFoes>
void Repeat(Result& result, const config::StuffTables& stuff, const std::string& heroId, int level, int fights,
            MakeFoes makeFoes) {
  Surroundings around(stuff);
  model::Character hero(around, heroId, "", {});
  MakeTypicalHero(hero, level, stuff);
  for (int i = 0; i < fights; ++i) {
    engine::Random random(++result.fights);
    const auto numbers = combat::CreatureFactory(stuff).GetPlayer(hero);
    numbers->UpdateGear(hero.Equipment);
    numbers->OnLevelEnter(level);
    const Fought fought = FightOut(numbers, makeFoes(), random);
    if (!fought.won) continue;
    const auto share = 1 / static_cast<float>(++result.won);
    result.seconds += (fought.seconds - result.seconds) * share;
    result.cost += (fought.cost - result.cost) * share;
  }
}

// The dungeons of this level, at most eight.
std::vector<const config::DungeonLocation*> DungeonsOf(const config::StuffTables& stuff, int level) {
  constexpr size_t places = 8;
  std::vector<const config::DungeonLocation*> dungeons;
  for (const auto& [index, dungeon] : stuff.Dungeons) {
    if (dungeon.Level == level && dungeons.size() < places) dungeons.push_back(&dungeon);
  }
  return dungeons;
}

int CountOf(const config::MobPackGenerationMap& pack, config::MonsterType type) {
  switch (type) {
    case config::MonsterType::Melee:
      return pack.Meele;
    case config::MonsterType::Range:
      return pack.Range;
    case config::MonsterType::Heavy:
      return pack.Tank;
    default:
      return pack.Zerg;
  }
}

Foes PackOf(combat::CreatureFactory& factory, const config::StuffTables& stuff, const config::DungeonLocation& dungeon,
            const config::MobPackGenerationMap& pack) {
  const config::StuffManager manager(stuff);
  Foes foes;
  for (const auto& kind : manager.ClampMonsterSignatures(dungeon.MonsterSignatures)) {
    const std::string id = manager.GetMonstersIdsNotResourcePath(kind.Type, kind.Class).front();
    for (int i = 0; i < CountOf(pack, kind.Type); ++i) foes.push_back(factory.GetMonster(id, dungeon.Level));
  }
  return foes;
}

}  // namespace

Result AgainstBosses(const config::StuffTables& stuff, const std::string& hero, int level, int fightsEach) {
  const combat::CreatureFactory factory(stuff);
  Result result;
  for (const auto* dungeon : DungeonsOf(stuff, level)) {
    Repeat(result, stuff, hero, level, fightsEach,
           [&] { return Foes{factory.CreateMonster(dungeon->Boss, level, true)}; });
  }
  return result;
}

Result AgainstPacks(const config::StuffTables& stuff, const std::string& hero, int level, int fightsEach) {
  combat::CreatureFactory factory(stuff);
  Result result;
  for (const auto* dungeon : DungeonsOf(stuff, level)) {
    factory.InitMonsterParametersMasterCopies(*dungeon);
    for (const auto& pack : stuff.MobPackGeneration) {
      Repeat(result, stuff, hero, level, fightsEach, [&] { return PackOf(factory, stuff, *dungeon, pack); });
    }
  }
  return result;
}

}  // namespace fights
