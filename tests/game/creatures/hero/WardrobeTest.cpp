/*
 * Asks the wardrobe for whole hero models and for single pieces of gear, and tells them apart by
 * the names of their skeleton parts. A hero model is built from a class and a map from slot to
 * tier, while a gear model needs only the piece itself.
 */
#include "game/config/ItemRecords.h"
#include "game/creatures/hero/Wardrobe.h"

#include "game/model/items/ItemFactory.h"
#include "tests/support/GameTables.h"

using config::GearTypeEnum;
using creatures::Wardrobe;

namespace {

bool Has(const engine::Model& model, std::string_view part) {
  return engine::FindPart(model.Skeleton(), part) >= 0;
}

}  // namespace

TEST(WardrobeTest, EachSlotShowsOnlyItsOwnParts) {
  Wardrobe wardrobe;
  const model::Tier winged{.level = 5, .subTier = config::SubTierEnum::C};  // wings on the helmet, a jewel on the mail
  const engine::Model& plain = wardrobe.HeroModel(config::PlayerClass::Dwarf, {});
  // The same tier would put a jewel on the mail, so a missing jewel shows that the tier reached
  // the helmet alone.
  const engine::Model& crowned = wardrobe.HeroModel(config::PlayerClass::Dwarf, {{GearTypeEnum::Helmet, winged}});

  EXPECT_FALSE(Has(plain, "wingL"));
  EXPECT_TRUE(Has(crowned, "wingL"));
  EXPECT_FALSE(Has(crowned, "jewel")) << "the mail belongs to another slot";
  EXPECT_TRUE(Has(crowned, "axe") && Has(crowned, "shield") && Has(crowned, "legL") && Has(crowned, "cape"));
  // Compares addresses: asking again for the same outfit must return the same model, even after
  // another one was requested.
  EXPECT_EQ(&wardrobe.HeroModel(config::PlayerClass::Dwarf, {}), &plain);
}

TEST(WardrobeTest, EveryGearHasAModelWithoutTheHero) {
  Wardrobe wardrobe;
  // Goes through the whole equipment table, so a new row is covered without a change here.
  for (const auto& [id, row] : GameTables().equipments) {
    model::Gear gear;
    gear.slot = row.Type;
    gear.tier = model::ItemFactory::GetTier(row);
    const engine::Model& piece = wardrobe.GearModel(gear);
    EXPECT_GT(piece.TriangleCount(), 10u) << id;
    EXPECT_FALSE(Has(piece, "head") || Has(piece, "armR")) << id;
  }
}
