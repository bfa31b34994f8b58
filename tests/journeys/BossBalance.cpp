#include <functional>

#include "game/config/AttackDefinitions.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/model/items/ItemFactory.h"
#include "tests/bots/TypicalFights.h"

using config::PlayerClass;
using model::Gem;

namespace {

constexpr PlayerClass heroes[] = {PlayerClass::Dwarf, PlayerClass::Drow};

const config::Tables& Tables() {
  return app::App::Service<config::Tables>();
}

// The gems of all bosses that a hero has beaten before they meet monsters of this level.
std::vector<Gem::GemTypeEnum> FindGems(int level, const model::Hero& hero, engine::Random& random) {
  std::vector<Gem::GemTypeEnum> found;
  for (const auto& [index, dungeon] : Tables().dungeons) {
    if (dungeon.level >= level) break;
    for (const config::RewardChestItem* chest : dungeon.bossChests) {
      const auto reward = model::ItemFactory(Tables()).GetRewardFromChest(*chest, {hero.playerClass, hero.sex}, random);
      const auto& gem = dynamic_cast<const Gem&>(*reward);
      found.insert(found.end(), static_cast<size_t>(gem.Quantity()), gem.gemType);
    }
  }
  return found;
}

// Replaces the typical gems with found ones of the same level, and of the same type if possible. Double gems are too
// weak to be used: a hero never finds enough of them to improve them.
void UseGems(model::Hero& hero, std::vector<Gem::GemTypeEnum> found) {
  std::erase_if(found, [](auto type) { return Gem::IsDouble(type); });
  for (auto [name, slot] : engine::Members<config::GearTypeEnum>()) {
    for (model::Socket& socket : hero.equipment.At(slot).sockets) {
      const std::shared_ptr<Gem> typical = socket.socketedStone.Value();
      if (!typical) continue;
      auto best = std::ranges::find(found, typical->gemType);
      if (best == found.end()) best = found.begin();
      const bool isLeft = best != found.end();
      socket.socketedStone.SetValue(isLeft ? model::ItemFactory(Tables()).GetGem(*best, typical->Level()) : nullptr);
      if (isLeft) found.erase(best);
    }
  }
}

}  // namespace

// Bosses ask for a good hero. These are a level above the hero, like in the first dungeons with stronger monsters.
// How much old gear or skills cost differs from level to level, because only some bring sharpening, gems or skills. So
// these levels are a mixture.
TEST(BossBalance, NeglectCostsBossFights) {
  constexpr int fightsPerBoss = 3, levelsAbove = 1;
  const auto lost = [](const Neglect& neglect) {
    FightTally all;
    for (const PlayerClass hero : heroes) {
      for (const int level : {25, 30, 35, 40, 45}) {
        TypicalFights typical(hero, level, 1, neglect);
        typical.GetUpAgain();
        all += typical.AgainstBosses(fightsPerBoss, {.levelsAbove = levelsAbove});
      }
    }
    return 1 - all.Chance();
  };
  EXPECT_LE(lost({}), 0.06);
  EXPECT_NEAR(lost(neglectedGear), 0.2, 0.15);
  EXPECT_NEAR(lost(neglectedSkills), 0.2, 0.15);
}

// New players get crystals for better gear than their level has. Even then, bosses must last until their first heavy
// blow.
TEST(BossBalance, BossesSurviveAShoppingTrip) {
  constexpr int fightsPerBoss = 3;
  constexpr Neglect boughtGear{.gear = -2};  // two levels better than usual
  for (const PlayerClass hero : heroes) {
    const std::string name = hero == PlayerClass::Drow ? "drow" : "dwarf";
    FightTally all;
    for (const int level : {9, 10, 11, 12}) {
      TypicalFights typical(hero, level, 1, boughtGear);
      typical.EquipSkills({name + "_fire_1", name + "_air_1", name + "_air_2"});
      all += typical.AgainstBosses(fightsPerBoss);
    }
    EXPECT_GE(all.Length(), 12) << name;
  }
}

// Rubies protect heroes only from physical bosses, and sapphires only from all others.
TEST(BossBalance, PhysicalBossesAreAsDangerousAsOthers) {
  constexpr int fightsPerBoss = 6;
  const auto isPhysical = [](const std::string& boss) {
    return Tables().monsters.At(boss).attacks.front()->DamageType == config::DamageType::Physical;
  };
  for (const PlayerClass hero : heroes) {
    FightTally physical, others;
    for (const int level : {32, 38, 44, 49}) {
      TypicalFights typical(hero, level);
      physical += typical.AgainstBosses(fightsPerBoss, {.isIncluded = isPhysical});
      others += typical.AgainstBosses(fightsPerBoss, {.isIncluded = std::not_fn(isPhysical)});
    }
    EXPECT_NEAR(physical.Cost(), others.Cost(), 0.15) << engine::NameOf(hero);
  }
}

// Luck matters most when heroes find their first gems.
TEST(BossBalance, LuckWithGemsDoesntDecideBossFights) {
  constexpr int level = 31, finders = 10, fightsPerBoss = 1;
  for (int seed = 1; seed <= finders; ++seed) {
    TypicalFights typical(heroes[seed % 2], level, seed);
    model::Hero& hero = app::App::SavedGame().Hero();
    engine::Random random(seed);
    UseGems(hero, FindGems(level, hero, random));
    typical.GetUpAgain();
    EXPECT_GE(typical.AgainstBosses(fightsPerBoss).Chance(), 0.75) << seed;
  }
}
