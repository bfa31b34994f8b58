/*
 * Checks how gear received from the server is put on an opponent. EquipOpponent fills the slots of
 * an Equipment from a list of records, and the tests then read the slot of the helmet. The second
 * test sends values outside the tables, which must neither throw nor spoil the valid parts of a
 * record.
 */
#include "game/config/ItemRecords.h"
#include "game/model/items/OpponentGear.h"

#include "game/model/items/Equipment.h"
#include "game/online/ArenaRecords.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"

using config::AttributeEnum;
using config::GearTypeEnum;
using enum model::Gem::GemTypeEnum;

namespace {

online::GemDto GemOf(model::Gem::GemTypeEnum type, int level) {
  return {static_cast<int>(type), level};
}

// Takes the id from the tables, so the tests don't depend on a certain helmet. Special ones are
// skipped.
std::string SomeHelmet() {
  for (const auto& [id, row] : GameTables().equipments) {
    if (row.Type == GearTypeEnum::Helmet && !row.IsSpecial) return id;
  }
  return "";
}

}  // namespace

TEST(OpponentGearTest, OpponentWearsTheGearSentByTheServer) {
  model::Equipment worn(GameTables());
  // The missing gem in the middle keeps its place, so the vitality gem must end up in the third
  // socket.
  model::EquipOpponent(worn,
                       {{.Quality = 3,
                         .Gems = {GemOf(Strength, 2), std::nullopt, GemOf(Vitality, 1)},
                         .Gear = online::GearDto{SomeHelmet(), {{AttributeEnum::Endurance, 12}}},
                         .SlotType = GearTypeEnum::Helmet}},
                       GameTables());
  const model::GearSlot& slot = worn.At(GearTypeEnum::Helmet);
  ASSERT_TRUE(slot.Held());
  EXPECT_EQ(slot.Held()->Rarity(), config::RarityEnum::Legendary) << "like all gear of opponents";
  EXPECT_EQ(slot.sharpness, 3);
  EXPECT_EQ(slot.sockets[0].socketedStone.Value()->Level(), 2);
  EXPECT_FALSE(slot.sockets[1].socketedStone.Value());
  EXPECT_FALSE(slot.sockets[1].wasUnlocked);
  EXPECT_GT(slot.AttributeWithGems(AttributeEnum::Endurance), 12) << "raised by the vitality gem";
}

// The server's version may differ from the game's.
TEST(OpponentGearTest, InvalidOpponentGearIsClampedOrSkipped) {
  // The unknown id is expected in the log rather than as an exception.
  ExpectLog("no_such_helmet");
  const auto strong = GemOf(Strength, 999), unknown = GemOf(model::Gem::GemTypeEnum{99}, 1);
  model::Equipment worn(GameTables());
  // The second record names a slot that doesn't exist, and its valid helmet must not end up in the
  // slot of the first.
  model::EquipOpponent(worn,
                       {{.Quality = 999,
                         .Gems = {strong, unknown, GemOf(VitalityDexterity, 999), strong, strong, strong},
                         .Gear = online::GearDto{"no_such_helmet", {}},
                         .SlotType = GearTypeEnum::Helmet},
                        {.Quality = -1,
                         .Gear = online::GearDto{SomeHelmet(), {{static_cast<AttributeEnum>(99), 5}}},
                         .SlotType = static_cast<GearTypeEnum>(99)}},
                       GameTables());
  const model::GearSlot& slot = worn.At(GearTypeEnum::Helmet);
  // Only the gear is missing; the sharpness and gems of the same record are still applied.
  EXPECT_FALSE(slot.Held());
  EXPECT_EQ(slot.sharpness, GameTables().sharpening.MaxSharpness());
  // Single and double gems have separate highest levels, and 999 is lowered to the one that fits
  // the type.
  EXPECT_EQ(slot.sockets[0].socketedStone.Value()->Level(), GameTables().gemsMaxLevel);
  EXPECT_FALSE(slot.sockets[1].socketedStone.Value());
  EXPECT_EQ(slot.sockets[2].socketedStone.Value()->Level(), GameTables().doubleGemsMaxLevel);
}
