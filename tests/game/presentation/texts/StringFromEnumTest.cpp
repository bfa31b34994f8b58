/*
 * Checks the texts of enumeration members, which StringFromEnum keeps in static tables loaded from
 * JSON. The fixture generates a complete JSON first and loads it again at the end, so a test may
 * load a damaged one.
 */
#include "game/presentation/texts/StringFromEnum.h"

#include <gtest/gtest.h>

#include "game/config/Parameters.h"
#include "game/config/PlayerClass.h"
#include "game/config/Rarity.h"
#include "game/config/Theme.h"
#include "tests/support/ExpectLog.h"

using config::RarityEnum;
using presentation::StringFromEnum;

namespace {

enum class Unknown { Thing = 3 };

struct StringFromEnumTest : testing::Test {
  // Runs even if a test fails, so the tables never stay damaged for the tests that follow.
  ~StringFromEnumTest() override { StringFromEnum::LoadJSON(generated); }
  const std::string generated = StringFromEnum::MakeJSON();
};

}  // namespace

TEST_F(StringFromEnumTest, EnumMembersHaveTexts) {
  EXPECT_EQ(StringFromEnum::GetString(config::Theme::Sound), "Sound");
  EXPECT_EQ(StringFromEnum::GetText(config::ParameterEnum::LifeLeach), "lifeleach") << "for terms, in lower case";
  EXPECT_EQ(StringFromEnum::GetString(config::PlayerAvailability::ComingSoon), "Any") << "both have the same value";
}

TEST_F(StringFromEnumTest, UnknownMembersAreReported) {
  ExpectLog("StringFromEnum: the enumeration Unknown isn't registered");
  EXPECT_EQ(StringFromEnum::GetString(Unknown::Thing), "");
  // For a registered enumeration an unknown value throws, whereas an unregistered one gives an
  // empty text.
  EXPECT_THROW(StringFromEnum::GetString(static_cast<RarityEnum>(9)), std::out_of_range);
}

TEST_F(StringFromEnumTest, EnumMissingFromTheContentThrows) {
  std::string json = generated;
  // Replaces the ten characters of the first "RarityEnum", so the loader no longer finds that
  // name. Loading only logs this; the lookup throws.
  json.replace(json.find("RarityEnum"), 10, "Renamed");
  ExpectLog("StringFromEnum: the file lacks the enumeration RarityEnum");
  StringFromEnum::LoadJSON(json);
  EXPECT_THROW(StringFromEnum::GetString(RarityEnum::Common), std::out_of_range);
  EXPECT_EQ(StringFromEnum::GetString(config::PlayerSex::Male), "Male");
}
