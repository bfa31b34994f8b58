/*
 * Checks how FillPlaceholders puts a value in place of {name} and picks the fitting word from
 * {name:form|form}, by English rules for two forms and Russian ones for three.
 */
#include "engine/data/Placeholders.h"

TEST(PlaceholdersTest, PlaceholdersAreReplacedByValues) {
  const engine::PlaceholderValues values{{"0", "3"}, {"1", "1"}, {"LEVEL", "{0}"}};
  const std::pair<const char*, const char*> cases[] = {
      {"{0} of {1}, {0}!", "3 of 1, 3!"}, {"{0:point|points}, {1:point|points}", "points, point"},
      {"level {LEVEL}", "level {0}"},     {"{0} of {2}", "{0} of {2}"},
      {"an open {0", "an open {0"},
  };
  for (const auto& [text, filled] : cases) EXPECT_EQ(engine::FillPlaceholders(text, values), filled);
}

TEST(PlaceholdersTest, PluralFormFollowsTheNumber) {
  // 21 takes the first Russian form but the English plural. 11 and 112 take the third form despite
  // their last digit.
  const std::pair<const char*, const char*> cases[] = {
      {"0", "points очков"},  {"1", "point очко"},   {"2", "points очка"},    {"5", "points очков"},
      {"11", "points очков"}, {"21", "points очко"}, {"112", "points очков"}, {"1.2K", "points очков"},
  };
  for (const auto& [number, words] : cases)
    EXPECT_EQ(engine::FillPlaceholders("{0:point|points} {0:очко|очка|очков}", {{"0", number}}), words) << number;
}
