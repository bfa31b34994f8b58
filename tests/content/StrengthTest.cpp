/*
 * Checks the power that equipment assigns to gear against what the hero gains by wearing it.
 * GearTester builds a typical hero, finds random gear near that level and puts it on, and each
 * change of equipment is followed by an update of the stats that the tests read. Power is compared
 * with the separately computed Strength, then with the hero's total power, and last across
 * different gems. Gear stays on until another piece replaces it, so earlier finds affect later
 * comparisons.
 */
#include "tests/support/Strength.h"

#include <gtest/gtest.h>

#include "game/combat/HeroStats.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/model/account/Hero.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

using config::GearTypeEnum;

namespace {

// A hero who tries on gear as they find it.
struct GearTester {
  GearTester(const std::string& id, int level) : hero(context, id, "", {}), level(level) {
    MakeTypicalHero(hero, level, GameTables());
    stats = combat::StatsFactory(GameTables()).GetHero(hero);
    stats->UpdateGear(hero.equipment);
  }

  std::shared_ptr<model::Gear> Find(GearTypeEnum slot) {
    const model::ItemFactory items(GameTables());
    constexpr std::array levelOffsets{-2, -1, -1, 0, 0, 0, 0, 1, 1, 2};
    // Four of the ten offsets are 0, so the hero's own level has the largest share. Clamping
    // matters at the ends: at level 2, an offset of -2 asks for level 0.
    const int found = GameTables().levels.Clamp(level + levelOffsets.at(static_cast<size_t>(random.Next(10))));
    return items.GetRandomGear(slot, items.GetRandomRarity(random), found, {hero.playerClass, hero.sex}, random);
  }
  void PutOn(std::shared_ptr<model::Gear> gear) {
    hero.equipment.PutOn(std::move(gear));  // replaces what is in its slot
    stats->UpdateValues();
  }
  // Leaves the gear on, so the caller has to decide what the hero wears next.
  double StrengthIn(std::shared_ptr<model::Gear> gear) {
    PutOn(std::move(gear));
    return Strength(*stats);
  }
  void ReplaceGems(model::Gem::GemTypeEnum type) {
    for (auto [name, slot] : engine::Members<GearTypeEnum>()) {
      for (model::Socket& socket : hero.equipment.At(slot).sockets) {
        // Only the type changes: the new gem has the level of the old one, and empty sockets stay
        // empty.
        if (const auto gem = socket.socketedStone.Value())
          socket.socketedStone.SetValue(model::ItemFactory(GameTables()).GetGem(type, gem->Level()));
      }
    }
    stats->UpdateValues();
  }

  // The order of these members matters: hero is built with context, and random with level.
  TestContext context{GameTables()};
  model::Hero hero;
  const int level;
  engine::Random random{level};
  std::shared_ptr<combat::HeroStats> stats;
};

}  // namespace

// The arrow in the interface compares the power that gear adds. It may be wrong if two pieces are almost equal, or if
// the gems have already raised a stat to its limit.
TEST(StrengthTest, PowerArrowRarelyPointsToTheWeakerGear) {
  constexpr auto slots = engine::Members<GearTypeEnum>();
  for (const int lowest : {2, 12, 30}) {
    int compared = 0, wrong = 0;
    for (int level = lowest; level < lowest + 8; ++level) {
      for (const char* id : {"dwarf_male", "drow_female"}) {
        GearTester tester(id, level);
        for (size_t i = 0; i < 10 * slots.size(); ++i) {
          const GearTypeEnum slot = slots[i % slots.size()].value;
          const auto first = tester.Find(slot), second = tester.Find(slot);
          // Either call may run first, but both measure the same slot with all other gear
          // unchanged.
          const bool isStronger = tester.StrengthIn(first) > tester.StrengthIn(second);
          const float power = tester.hero.equipment.PowerOf(*first), other = tester.hero.equipment.PowerOf(*second);
          ++compared;
          wrong += power != other && (power > other) != isStronger;
          // The hero follows the arrow even where it is wrong. If the power is equal, the second
          // piece stays on.
          tester.PutOn(power > other ? first : second);
        }
      }
    }
    // 8 levels, 2 heroes and 10 rounds make 160 comparisons per slot. With 10 slots, that would be
    // 1600, and 1600 / 9 is 177 in integers, so at most 176 could be wrong.
    EXPECT_LT(wrong, compared / 9) << "from level " << lowest;
  }
}

// What a card promises is what the equipment screen shows after the hero has put the gear on. Their slots are
// sharpened.
TEST(StrengthTest, BetterGearRaisesTheHerosPowerAsPromised) {
  constexpr auto slots = engine::Members<GearTypeEnum>();
  int better = 0;
  for (int level = 2; level <= 50; ++level) {
    for (const char* id : {"dwarf_male", "drow_female"}) {
      GearTester tester(id, level);
      for (size_t i = 0; i < 20 * slots.size(); ++i) {
        const auto found = tester.Find(slots[i % slots.size()].value);
        const model::Equipment& equipment = tester.hero.equipment;
        if (!equipment.IsBeatenBy(*found)) continue;
        const auto worn = equipment.Cells().at(found->slot).Held();
        // Has to be computed before PutOn replaces the worn piece. For an empty slot, the whole
        // power of the find is the gain.
        const float gain = equipment.PowerOf(*found) - (worn ? equipment.PowerOf(*worn) : 0);
        const float before = tester.stats->GetPowerValue();
        tester.PutOn(found);
        ++better;
        ASSERT_NEAR(tester.stats->GetPowerValue(), before + gain, 1e-4f * before) << id << " at level " << level;
      }
    }
  }
  // Without this, the test would also pass if no find ever beat the worn gear.
  EXPECT_GT(better, 300);
}

// With rubies or sapphires alone, heroes lose most boss fights.
TEST(StrengthTest, PowerDoesntRecommendTheWorstGems) {
  using enum model::Gem::GemTypeEnum;
  for (const int level : {30, 42}) {
    for (const auto worst : {Strength, Intelligence}) {
      GearTester tester("dwarf_male", level);
      // Read before the gems change, because the same stats object is updated in place.
      const float typical = tester.stats->GetPowerValue();
      tester.ReplaceGems(worst);
      EXPECT_LT(tester.stats->GetPowerValue(), 1.02f * typical) << engine::NameOf(worst) << " at level " << level;
    }
  }
}
