/*
 * Checks that the power of gear, which is cheap to compare, mostly agrees with the strength a hero
 * really has when wearing it. A Fitting holds a typical hero together with their combat numbers,
 * finds random pieces and puts them on. The test tries pairs for the same slot, counts
 * disagreements and leaves the more powerful piece on, so that later pairs are judged on a hero
 * whose gear keeps changing.
 */
#include "tools/fights/Strength.h"

#include <gtest/gtest.h>

#include "game/combat/PlayerModel.h"
#include "game/combat/making/CreatureFactory.h"
#include "game/model/account/Character.h"
#include "game/model/account/TypicalHero.h"
#include "game/model/items/ItemFactory.h"
#include "tests/support/GameTables.h"
#include "tests/support/Surroundings.h"

using config::GearTypeEnum;

namespace {

// A hero who tries on gear as they find it.
struct Fitting {
  Fitting(const std::string& id, int level) : hero(around, id, "", {}), level(level) {
    MakeTypicalHero(hero, level, GameTables());
    numbers = combat::CreatureFactory(GameTables()).GetPlayer(hero);
    numbers->UpdateGear(hero.Equipment);
  }

  // The ten offsets are equally likely: the hero's own level comes up in 40% of cases, one above
  // or below in 20% each, two above or below in 10% each. Clamping matters at the ends of the
  // table, where an offset could lead outside it.
  std::shared_ptr<model::Gear> Find(GearTypeEnum slot) {
    const model::ItemFactory items(GameTables());
    constexpr std::array asLootFalls{-2, -1, -1, 0, 0, 0, 0, 1, 1, 2};
    const int found = GameTables().Levels.Clamp(level + asLootFalls.at(static_cast<size_t>(random.Next(10))));
    return items.GetRandomGear(slot, items.GetRandomRarity(false, random), found, {hero.Class, hero.Sex}, random);
  }
  // The piece stays on afterwards. The values must be updated before the strength is calculated,
  // or it would still be that of the previous gear.
  double StrengthIn(std::shared_ptr<model::Gear> gear) {
    hero.Equipment.CramItemViolently(std::move(gear));
    numbers->UpdateValues();
    return fights::Strength(*numbers);
  }

  // The order of these members matters: the hero is built from the surroundings, and the level is
  // the seed of the random numbers.
  Surroundings around{GameTables()};
  model::Character hero;
  const int level;
  engine::Random random{level};
  std::shared_ptr<combat::PlayerModel> numbers;
};

}  // namespace

// The arrow in the interface compares the power of gear. It may be wrong if two pieces are almost equal.
TEST(Strength, TheArrowRarelyPointsAtTheWeakerPiece) {
  // Each range has 8 levels, 2 heroes and 80 pairs, which makes 1280 comparisons, so fewer than
  // 128 may be wrong.
  for (const int lowest : {2, 12, 30}) {
    int compared = 0, wrong = 0;
    for (int level = lowest; level < lowest + 8; ++level) {
      for (const char* id : {"dwarf_male", "drow_female"}) {
        Fitting fitting(id, level);
        for (int i = 0; i < 80; ++i) {
          const auto slot = static_cast<GearTypeEnum>(i % 8);
          const auto one = fitting.Find(slot), other = fitting.Find(slot);
          const bool isStronger = fitting.StrengthIn(one) > fitting.StrengthIn(other);
          ++compared;
          // Pieces of equal power are never counted as wrong.
          wrong += one->Power() != other->Power() && (one->Power() > other->Power()) != isStronger;
          fitting.StrengthIn(one->Power() > other->Power() ? one : other);  // keeps the better one on
        }
      }
    }
    EXPECT_LT(wrong, compared / 10) << "from level " << lowest;
  }
}
