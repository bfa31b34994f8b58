/*
 * Estimates how hard the game is for a hero by simulating many fights in small steps of time.
 * AgainstBosses and AgainstPacks choose the dungeons of the hero's level and the foes in them.
 * Repeat creates hero and foes anew for each fight, lets FightOut play it and adds the outcome to
 * a running Result. The random numbers depend only on the number of the fight, so the same tables
 * and hero give comparable results.
 */
#include "tools/fights/Balance.h"

#include <algorithm>

#include "game/combat/Monster.h"
#include "game/combat/PlayerModel.h"
#include "game/combat/factories/CreatureFactory.h"
#include "game/config/StuffManager.h"
#include "game/model/account/TypicalHero.h"
#include "game/ui/screens/ingame/ActiveItemView.h"
#include "tools/fights/Fighter.h"

namespace fights {

namespace {

using Foes = std::vector<std::shared_ptr<combat::Monster>>;

struct FightResult {
  bool won = false;
  double seconds = 0;
  // Measured at the end of the fight, so life that was lost and healed again doesn't count.
  float cost = 0;
};

// The player drinks a potion whenever the hero has less than half their life and the cooldown allows it.
FightResult FightOut(std::shared_ptr<combat::PlayerModel> stats, const Foes& foes, engine::Random& random) {
  constexpr float step = 1.0f / 30;
  constexpr double timeout = 300, betweenPotions = ui::ActiveItemView::cooldown;
  // All potions are this one object. Fighter compares effects by pointer, not by content.
  static const std::shared_ptr<const combat::BuffEffect> potion = combat::Healing();

  Fighter hero(stats, random);
  std::vector<Fighter> monsters;
  for (const auto& foe : foes) monsters.emplace_back(foe, random);
  Fighter::Side enemies, heroSide{&hero};
  // The pointers are taken only when the vector is complete, because it may move its elements
  // while it grows.
  for (Fighter& monster : monsters) enemies.push_back(&monster);

  double now = 0, nextPotion = 0;
  const auto isAlive = [](const Fighter* fighter) { return fighter->IsAlive(); };
  // A fight that reaches the timeout counts as not won, even if the hero is alive.
  while (hero.IsAlive() && now < timeout && std::ranges::any_of(enemies, isAlive)) {
    now += step;
    if (now > nextPotion && stats->CurrentLife() < stats->MaximumLife() / 2) {
      hero.Use(potion, now);
      nextPotion = now + betweenPotions;
    }
    // The hero acts first, so a monster killed in this step doesn't strike back.
    hero.Act(now, step, enemies);
    for (Fighter* monster : enemies) {
      if (monster->IsAlive()) monster->Act(now, step, heroSide);
    }
  }
  return {hero.IsAlive() && now < timeout, now, 1 - stats->CurrentLife() / stats->MaximumLife()};
}

// Takes a function instead of foes, because a fight leaves them hurt or dead and the next one
// needs new ones.
template <class MakeFoes>
void Repeat(Result& result, const config::StuffTables& stuff, const model::Character& hero, int fights,
            MakeFoes makeFoes) {
  for (int i = 0; i < fights; ++i) {
    ++result.fights;
    // The count runs on over all calls with the same result, so no two of its fights share a seed.
    engine::Random random(result.fights);
    const auto stats = combat::CreatureFactory(stuff).GetPlayer(hero);
    stats->UpdateGear(hero.Equipment);
    stats->EnterDungeon(hero.Level());
    const FightResult fight = FightOut(stats, makeFoes(), random);
    // Lost fights count for the chance to win, but not for the averages.
    if (!fight.won) continue;
    ++result.won;
    const auto weight = 1 / static_cast<float>(result.won);  // of this fight in the averages
    // A running average: after a fight of 10 seconds, a second one of 20 has the weight 1/2 and
    // gives 10 + (20 - 10) / 2 = 15. The first has the weight 1 and replaces the 0.
    result.seconds += (fight.seconds - result.seconds) * weight;
    result.cost += (fight.cost - result.cost) * weight;
  }
}

// The dungeons of this level, at most eight.
std::vector<const config::DungeonLocation*> DungeonsOf(const config::StuffTables& stuff, int level) {
  constexpr size_t maxDungeons = 8;
  std::vector<const config::DungeonLocation*> dungeons;
  for (const auto& [index, dungeon] : stuff.Dungeons) {
    // The pointers lead into the tables, which must outlive them. Dungeons beyond the eighth are
    // left out without notice.
    if (dungeon.Level == level && dungeons.size() < maxDungeons) dungeons.push_back(&dungeon);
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
    // Bosses and champions would end up here too and be counted as Zerg.
    default:
      return pack.Zerg;
  }
}

Foes PackOf(const combat::CreatureFactory& factory, const config::StuffTables& stuff,
            const config::DungeonLocation& dungeon, const config::MobPackGenerationMap& pack) {
  const config::StuffManager manager(stuff);
  Foes foes;
  for (const auto& kind : manager.ClampMonsterSignatures(dungeon.MonsterSignatures)) {
    // The first monster of a type and class stands for all of them. There must be one, because
    // front() needs a list that isn't empty.
    const std::string id = manager.GetMonstersIdsNotResourcePath(kind.Type, kind.Class).front();
    for (int i = 0; i < CountOf(pack, kind.Type); ++i) foes.push_back(factory.GetMonster(id, dungeon.Level));
  }
  return foes;
}

}  // namespace

// The context is declared before the hero, who is built from it.
TypicalHero::TypicalHero(const config::StuffTables& stuff, const std::string& id, int level)
    : context(stuff), hero(context, id, "", {}) {
  MakeTypicalHero(hero, level, stuff);
}

Result AgainstBosses(const config::StuffTables& stuff, const model::Character& hero, int fightsEach,
                     const std::function<bool(const std::string& boss)>& isIncluded) {
  constexpr bool isBoss = true;
  const combat::CreatureFactory factory(stuff);
  Result result;
  for (const auto* dungeon : DungeonsOf(stuff, hero.Level())) {
    // Dungeons whose boss is left out add no fights, so the result may have none.
    if (!isIncluded(dungeon->Boss)) continue;
    Repeat(result, stuff, hero, fightsEach,
           [&] { return Foes{factory.CreateMonster(dungeon->Boss, dungeon->Level, isBoss)}; });
  }
  return result;
}

// Fights every pack in each dungeon: two dungeons, three packs and 10 fights each make 60 fights.
Result AgainstPacks(const config::StuffTables& stuff, const model::Character& hero, int fightsEach) {
  const combat::CreatureFactory factory(stuff);
  Result result;
  for (const auto* dungeon : DungeonsOf(stuff, hero.Level())) {
    for (const auto& pack : stuff.MobPackGeneration) {
      Repeat(result, stuff, hero, fightsEach, [&] { return PackOf(factory, stuff, *dungeon, pack); });
    }
  }
  return result;
}

}  // namespace fights
