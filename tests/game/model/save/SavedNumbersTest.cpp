/*
 * This test pins the number behind each member of the enums that are written to saves or exchanged
 * with the game server. NumbersOf turns an enum into one line of text, and the test compares it
 * with the expected line, so a member that is inserted, renamed or moved shows up at once.
 */
#include <gtest/gtest.h>

#include "game/config/Currency.h"
#include "game/config/GearType.h"
#include "game/config/Parameters.h"
#include "game/config/Rarity.h"
#include "game/model/account/AutoOperationLootSetting.h"
#include "game/model/items/Stackable.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/online/ArenaRecords.h"

namespace {

template <class E>
std::string NumbersOf() {
  std::string text;
  for (const auto& [name, value] : engine::Members<E>())
    text += std::string(name) + " " + std::to_string(static_cast<int>(value)) + ", ";
  // Cuts off the last separator: "Maze 0, Tower 1, " becomes "Maze 0, Tower 1".
  return text.substr(0, text.size() - 2);
}

}  // namespace

// Saves contain these numbers instead of names. If one of them gets another meaning, players find other things in their
// bags. So only add new members at the end.
TEST(SavedNumbersTest, EachNumberKeepsItsMeaning) {
  EXPECT_EQ(NumbersOf<config::GearTypeEnum>(),
            "Helmet 0, BodyArmor 1, Armguard 2, Pants 3, Weapon 4, Offhand 5, Amulet 6, Ring 7");
  // The numbers have a gap, so a rarity can't be used as an index without checking it first.
  EXPECT_EQ(NumbersOf<config::RarityEnum>(),
            "Common 0, Rare 1, Unique 2, Legendary 3, Special 1073741824, Gold 1073741825");
  EXPECT_EQ(NumbersOf<config::AttributeEnum>(), "Strength 0, Dexterity 1, Intelligence 2, Endurance 3");
  EXPECT_EQ(NumbersOf<config::FrameEnum>(), "Armor 0, Clothes 1, Weapon 2, Jewel 3");
  EXPECT_EQ(NumbersOf<model::Resource::ResourceEnum>(),
            "Clothes 0, Leather 1, Wood 2, Metal 3, Soul 4, Gem 5, Frame 6");
  // Dexterity is 2 here but 1 among the attributes, and Intelligence the other way round, so the
  // two enums can't be cast into each other.
  EXPECT_EQ(NumbersOf<model::Gem::GemTypeEnum>(),
            "Strength 0, Intelligence 1, Dexterity 2, Vitality 3, VitalityStrength 4, VitalityIntelligence 5, "
            "VitalityDexterity 6");
  EXPECT_EQ(NumbersOf<config::TokenTypesEnum>(), "Maze 0, Tower 1");
  EXPECT_EQ(NumbersOf<config::CurrencyEnum>(), "Soft 0, Hard 1, Real 2");
  // None isn't zero: a setting left at zero means Sell.
  EXPECT_EQ(NumbersOf<model::AutoOperationLootSetting::ActionType>(), "Sell 0, Recycle 1, None 2");
  EXPECT_EQ(NumbersOf<model::InvasionPortals::BossStatus>(), "Locked 0, Available 1, Slayed 2, Escaped 3, InFight 4");

  // The files of the game server contain these, too.
  EXPECT_EQ(NumbersOf<online::CharacterType>(), "Dwarf 0, Drow 1");
  EXPECT_EQ(NumbersOf<online::ArenaFightResultEnum>(), "Unknown 0, BotLoss 1, BotWin 2");
  EXPECT_EQ(NumbersOf<online::RewardPlacement>(), "Arena 0, MainMenu 1");
  EXPECT_EQ(NumbersOf<online::RewardSource>(),
            "ArenaSeasonStarsRewards 0, ArenaSeasonPlacesRewards 1, TechIssueApology 2, ArenaSeasonFightWinReward 3, "
            "ArenaSeasonLeagueEnterReward 4, OfferwallReward 5");
}
