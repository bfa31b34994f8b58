#include <fmt/format.h>

#include <functional>

#include "game/config/AttackDefinitions.h"
#include "game/config/Locations.h"
#include "game/config/StuffTables.h"
#include "game/model/items/ItemFactory.h"
#include "tests/support/TypicalFights.h"

using config::PlayerClass;
using model::Gem;

namespace {

constexpr PlayerClass heroes[] = {PlayerClass::Dwarf, PlayerClass::Drow};

const config::StuffTables& Tables() {
  return app::App::Service<config::StuffTables>();
}

// The gems of all bosses that a hero has beaten before they meet monsters of this level.
std::vector<Gem::GemTypeEnum> FindGems(int level, const model::Character& hero, engine::Random& random) {
  std::vector<Gem::GemTypeEnum> found;
  for (const auto& [index, dungeon] : Tables().Dungeons) {
    if (dungeon.Level >= level) break;
    for (const config::RewardChestItem* chest : dungeon.BossChests) {
      const auto reward = model::ItemFactory(Tables()).GetRewardFromChest(*chest, {hero.Class, hero.Sex}, random);
      const auto& gem = dynamic_cast<const Gem&>(*reward);
      found.insert(found.end(), static_cast<size_t>(gem.Quantity()), gem.GemType);
    }
  }
  return found;
}

// Replaces the typical gems with found ones of the same level. Strength and vitality are used first. Double gems are
// too weak to be used: a hero never finds enough of them to improve them.
void UseGems(model::Character& hero, std::vector<Gem::GemTypeEnum> found) {
  std::erase_if(found, [](auto type) { return Gem::IsDouble(type); });
  for (auto [name, slot] : engine::Members<config::GearTypeEnum>()) {
    for (model::Socket& socket : hero.Equipment.At(slot).Sockets) {
      const std::shared_ptr<Gem> typical = socket.SocketedStone.Value();
      if (!typical) continue;
      auto best = std::ranges::find(found, typical->GemType);
      if (best == found.end()) best = found.begin();
      const bool isLeft = best != found.end();
      socket.SocketedStone.SetValue(isLeft ? model::ItemFactory(Tables()).GetGem(*best, typical->Level()) : nullptr);
      if (isLeft) found.erase(best);
    }
  }
}

}  // namespace

// Checks the parts of the balance that players notice: how long fights last, how much health they cost, and that they
// can be won.
TEST(Balance, FightsAreWinnableAndOfReasonableLength) {
  constexpr int fightsPerBoss = 4, packsPerLevel = 6;
  // Averages of all boss fights. If one of the hero's two attacking skills did nothing, they would be four seconds
  // longer.
  struct {
    PlayerClass hero;
    double seconds, lives;
  } constexpr expected[] = {{PlayerClass::Dwarf, 24, 0.42}, {PlayerClass::Drow, 19, 0.39}};
  for (const auto& [hero, seconds, lives] : expected) {
    SCOPED_TRACE(engine::NameOf(hero));
    FightTally bosses, packs;
    for (const int level : {1, 8, 16, 24, 26, 32, 40, 50}) {
      TypicalFights typical(hero, level);
      const FightTally bossesOfLevel = typical.AgainstBosses(fightsPerBoss);
      EXPECT_GE(bossesOfLevel.Chance(), 0.5) << "level " << level;
      EXPECT_GE(bossesOfLevel.Length(), 10) << "level " << level;
      EXPECT_LE(bossesOfLevel.Length(), 30) << "level " << level;
      bosses += bossesOfLevel;
      packs += typical.AgainstPacks(packsPerLevel);
    }
    EXPECT_GE(bosses.Chance(), 0.85);
    EXPECT_NEAR(bosses.Length(), seconds, 2);
    EXPECT_NEAR(bosses.Cost(), lives, 0.05);

    EXPECT_EQ(packs.won, packs.fights);
    EXPECT_GE(packs.Length(), 6);
    EXPECT_LE(packs.Length(), 14);
    EXPECT_LE(packs.Cost(), 0.13);
  }
}

// Heroes also fight alone. But it must be worth using their skills, even if the player hasn't upgraded them for a
// while.
TEST(Balance, PlayingPaysOff) {
  constexpr double minutes = 10;
  constexpr int levels[] = {16, 32, 50}, missingUpgrades = 2;
  for (const PlayerClass hero : heroes) {
    double upgraded = 0, neglected = 0;
    for (const int level : levels) {
      TypicalFights typical(hero, level);
      upgraded += typical.GainFromPlaying(minutes) / std::size(levels);

      const model::Character& character = app::App::Data().Hero();
      for (const auto& skill : character.Skills) skill->LevelModel.SetValue(skill->Level() - missingUpgrades);
      character.OnSkillsChanged.Raise();
      neglected += typical.GainFromPlaying(minutes) / std::size(levels);
    }
    EXPECT_GE(upgraded, 1.4) << engine::NameOf(hero);
    EXPECT_GE(neglected, 1.2) << engine::NameOf(hero);
  }
}

// Rubies protect heroes from physical bosses only, sapphires from all others. Most heroes have more rubies.
TEST(Balance, PhysicalBossesAreAsDangerousAsOthers) {
  constexpr int fightsPerBoss = 2;
  const auto isPhysical = [](const std::string& boss) {
    return Tables().Monsters.At(boss).Attacks.front()->DamageType == config::DamageType::Physical;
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
TEST(Balance, LuckWithGemsDoesntDecideBossFights) {
  constexpr int level = 31, finders = 10, fightsPerBoss = 1;
  for (int seed = 1; seed <= finders; ++seed) {
    TypicalFights typical(heroes[seed % 2], level, seed);
    model::Character& hero = app::App::Data().Hero();
    engine::Random random(seed);
    UseGems(hero, FindGems(level, hero, random));
    EXPECT_GE(typical.AgainstBosses(fightsPerBoss).Chance(), 0.75) << seed;
  }
}

// If this fails because heroes have become stronger or weaker, calculate how tough opponents must be now.
// game/server/OpponentEndurance.cpp explains how.
TEST(Balance, ArenaFightsAreFairAndLongEnough) {
  constexpr int typicalStars = 20, fightsPerOpponent = 20;
  FightTally all;
  for (const PlayerClass hero : heroes) {
    for (const int level : {12, 16, 24, 28, 34, 42, 50}) {
      TypicalFights typical(hero, level);
      for (int seed = 1; seed <= fightsPerOpponent; ++seed) {
        all += typical.InArena(online::CharacterType::Dwarf, typicalStars, seed);
        all += typical.InArena(online::CharacterType::Drow, typicalStars, seed);
      }
    }
  }
  EXPECT_NEAR(all.Chance(), 0.7, 0.08);
  EXPECT_NEAR(all.Length(), 15.5, 1);
}
