/*
 * Checks that enum members can be listed, named and parsed without a table, and that a MemberTable
 * takes precedence where there is one.
 */
#include "engine/core/Enumeration.h"

namespace {

enum class Side { None = -1, North, East, South = 126 };  // the lowest and highest values that need no table
// Special lies above 126 and so needs the table. Common and Plain are the same value, so a name
// can't tell them apart.
enum class Rarity { Common = 0, Plain = 0, Special = 1000 };

}  // namespace

// This has to come before the first use of the table for Rarity.
template <>
struct engine::MemberTable<Rarity> {
  static constexpr Member<Rarity> members[] = {{"Common", Rarity::Common}, {"Special", Rarity::Special}};
};

TEST(EnumerationTest, MembersAreListedInAscendingOrder) {
  std::string names;
  for (auto member : engine::Members<Side>()) names += std::string(member.name) + " ";
  EXPECT_EQ(names, "None North East South ");
  EXPECT_EQ(engine::NameOf(Side::East), "East");
  EXPECT_EQ(engine::NameOf(static_cast<Side>(7)), "");
}

TEST(EnumerationTest, ParsingIgnoresCaseAndUnderscores) {
  EXPECT_EQ(engine::Parse<Side>("_eA_st"), Side::East);
  // The beginning of a name is not enough.
  EXPECT_FALSE(engine::TryParse<Side>("Eas"));
  EXPECT_THROW(engine::Parse<Side>("Up"), std::invalid_argument);
}

TEST(EnumerationTest, MemberTableReplacesTheCompilersNames) {
  EXPECT_EQ(engine::NameOf(Rarity::Special), "Special");
  EXPECT_EQ(engine::NameOf(Rarity::Plain), "Common");
}
