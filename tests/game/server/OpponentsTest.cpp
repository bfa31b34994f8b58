/*
 * Checks that arena opponents can be reproduced from a seed, wear gear in each slot, gain
 * endurance with the hero's stars and draw on the whole pool of first names. The tests build
 * opponents from the shared game tables, one at a time with MakeOpponent or as a set for an arena
 * record. To compare strength, EnduranceOf puts the transmitted gear back on a model and reduces
 * it to one number.
 */
#include "game/server/Opponents.h"

#include <gtest/gtest.h>

#include <limits>
#include <set>

#include "engine/data/Json.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/OpponentGear.h"
#include "game/server/ArenaRecord.h"
#include "game/server/OpponentSet.h"
#include "tests/support/GameTables.h"

using online::CharacterType;
using server::MakeOpponent;

namespace {

// Adds up the endurance of the equipped cells, gems included. Only gear enters the sum, so it can
// be compared between opponents made for the same hero.
float EnduranceOf(const online::ArenaBotDto& opponent) {
  model::Equipment equipment(GameTables());
  model::EquipOpponent(equipment, opponent.Slots, GameTables());
  float sum = 0;
  for (const auto& [type, slot] : equipment.Cells()) sum += slot.AttributeWithGems(config::AttributeEnum::Endurance);
  return sum;
}

}  // namespace

TEST(OpponentsTest, SameSeedGivesTheSameOpponent) {
  const server::Matchup matchup{CharacterType::Drow, CharacterType::Dwarf, 30, 20};
  const std::string first = engine::ToWire(MakeOpponent(GameTables(), matchup, 7));
  EXPECT_EQ(first, engine::ToWire(MakeOpponent(GameTables(), matchup, 7)));
  EXPECT_NE(first, engine::ToWire(MakeOpponent(GameTables(), matchup, 8)));
}

TEST(OpponentsTest, OpponentHasTheHerosLevelAndGearInEverySlot) {
  // Opponents stop at level 50: 12 stays 12, 50 stays 50 and 99 becomes 50.
  for (const int level : {12, 50, 99}) {
    const auto opponent = MakeOpponent(GameTables(), {CharacterType::Dwarf, CharacterType::Drow, level, 0}, 1);
    EXPECT_EQ(opponent.Level, std::min(level, 50));
    EXPECT_EQ(opponent.Slots.size(), 8u);
    EXPECT_EQ(opponent.Skills.size(), 3u);
    for (const online::SlotDto& slot : opponent.Slots) EXPECT_TRUE(slot.Gear) << engine::NameOf(slot.SlotType);
  }
}

TEST(OpponentsTest, OpponentsGetTougherWithTheHerosStars) {
  for (const int level : {12, 20, 25, 29, 30, 40, 50}) {
    for (const CharacterType hero : {CharacterType::Dwarf, CharacterType::Drow}) {
      for (const CharacterType opponent : {CharacterType::Dwarf, CharacterType::Drow}) {
        // Starts below any real sum, so that the opponent for 0 stars passes the first comparison.
        // It is reset for each pairing and level, because only the stars may differ between two
        // compared opponents.
        float last = std::numeric_limits<float>::lowest();
        for (const int stars : {0, 20, 40, 60}) {
          const float endurance = EnduranceOf(MakeOpponent(GameTables(), {hero, opponent, level, stars}, 1));
          EXPECT_GT(endurance, last) << engine::NameOf(hero) << " of level " << level << " with " << stars << " stars";
          last = endurance;
        }
      }
    }
  }
}

TEST(OpponentsTest, OpponentsUseAllFirstNames) {
  std::set<std::string> firstNames;
  server::ArenaRecord arena{.founded = 1};
  arena.results.resize(server::opponentCount);
  for (; arena.opponentSet < 200; ++arena.opponentSet) {
    std::set<std::string> names;
    for (const auto& opponent : server::MakeOpponentSet(arena, CharacterType::Drow, GameTables(), "English")) {
      // Full names must be unique within a set; a repeated one would leave this set smaller than
      // the number of results.
      names.insert(opponent.Name);
      // The first name ends at the first space. Without a space, find returns npos and substr
      // keeps the whole name.
      firstNames.insert(opponent.Name.substr(0, opponent.Name.find(' ')));
    }
    EXPECT_EQ(names.size(), arena.results.size());
  }
  EXPECT_EQ(firstNames.size(), 40u) << "20 of each class";
}
