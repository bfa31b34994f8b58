#include "tools/fights/Balance.h"

#include "game/model/items/ItemFactory.h"
#include "tests/support/GameTables.h"

using model::Gem;

namespace {

// The gems of all bosses that a hero has beaten before they meet monsters of this level.
std::vector<Gem::GemTypeEnum> FindGems(int level, const model::Character& hero, engine::Random& random) {
  std::vector<Gem::GemTypeEnum> found;
  for (const auto& [index, dungeon] : GameTables().Dungeons) {
    if (dungeon.Level >= level) break;
    for (const config::RewardChestItem* chest : dungeon.BossChests) {
      const auto reward = model::ItemFactory(GameTables()).GetRewardFromChest(*chest, {hero.Class, hero.Sex}, random);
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
      socket.SocketedStone.SetValue(isLeft ? model::ItemFactory(GameTables()).GetGem(*best, typical->Level())
                                           : nullptr);
      if (isLeft) found.erase(best);
    }
  }
}

}  // namespace

// Checks the parts of the balance that players notice: how long fights last, how much health they cost, and that they
// can be won.
TEST(FightBalanceTest, FightsAreWinnableAndOfReasonableLength) {
  constexpr int fightsPerBoss = 5, fightsPerPack = 1;
  for (const char* hero : {"dwarf_male", "drow_female"}) {
    for (const int level : {1, 8, 16, 24, 26, 32, 40, 50}) {
      const fights::TypicalHero typical(GameTables(), hero, level);
      const fights::Result boss = fights::AgainstBosses(GameTables(), typical.hero, fightsPerBoss);
      EXPECT_GE(boss.Chance(), 0.5f) << hero << " " << level;
      EXPECT_GE(boss.seconds, 11) << hero << " " << level;
      EXPECT_LE(boss.seconds, 25) << hero << " " << level;
      if (level >= 16) {
        EXPECT_GE(boss.cost, 0.3f) << hero << " " << level;
      }

      const fights::Result pack = fights::AgainstPacks(GameTables(), typical.hero, fightsPerPack);
      EXPECT_EQ(pack.won, pack.fights) << hero << " " << level;
      EXPECT_GE(pack.seconds, 4) << hero << " " << level;
      EXPECT_LE(pack.seconds, 13) << hero << " " << level;
      EXPECT_LE(pack.cost, 0.25f) << hero << " " << level;
    }
  }
}

// Rubies protect heroes from physical bosses only, sapphires from all others. Most heroes have more rubies.
TEST(FightBalanceTest, PhysicalBossesAreAsDangerousAsOthers) {
  constexpr int fightsPerBoss = 10;
  const auto isPhysical = [](const std::string& boss) {
    return GameTables().Monsters.At(boss).Attacks.front()->DamageType == config::DamageType::Physical;
  };
  for (const char* id : {"dwarf_male", "drow_female"}) {
    for (const int level : {32, 38, 44, 49}) {
      const fights::TypicalHero typical(GameTables(), id, level);
      const auto physical = fights::AgainstBosses(GameTables(), typical.hero, fightsPerBoss, isPhysical);
      const auto others = fights::AgainstBosses(GameTables(), typical.hero, fightsPerBoss, std::not_fn(isPhysical));
      EXPECT_NEAR(physical.cost, others.cost, 0.15f) << id << " " << level;
    }
  }
}

// Luck matters most when heroes find their first gems.
TEST(FightBalanceTest, LuckWithGemsDoesntDecideBossFights) {
  constexpr int level = 31, heroes = 20, fightsPerBoss = 2;
  for (int seed = 1; seed <= heroes; ++seed) {
    fights::TypicalHero finder(GameTables(), seed % 2 == 0 ? "dwarf_male" : "drow_female", level);
    engine::Random random(seed);
    UseGems(finder.hero, FindGems(level, finder.hero, random));
    EXPECT_GE(fights::AgainstBosses(GameTables(), finder.hero, fightsPerBoss).Chance(), 0.75f) << seed;
  }
}
