/*
 * Checks how durations and numbers are turned into text, including values that binary fractions
 * can't hold exactly.
 */
#include "game/foundation/Texts.h"

using foundation::MinutesAndSeconds;
using foundation::NumericString;

// Whole hours are dropped.
TEST(TextsTest, DurationsShowMinutesAndSeconds) {
  // 59.9996 must be rounded before it is split, or the text would be 0:59 or 0:60. 3700 seconds
  // are 1:01:40.
  const std::pair<double, const char*> cases[] = {{0, "0:00"}, {75, "1:15"}, {59.9996, "1:00"}, {3700, "1:40"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(MinutesAndSeconds(seconds), text);
}

TEST(TextsTest, NumbersAreTruncatedInsteadOfRounded) {
  const std::pair<double, const char*> cases[] = {{5, "5.0"},         {5.25, "5.25"}, {-0.5, "-0.5"},
                                                  {0.1 + 0.2, "0.3"}, {NAN, ""},      {9e18, "9000000000000000000.0"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(NumericString(number), text);
  // With a minimum and a maximum of decimal places
  EXPECT_EQ(NumericString(59.97, 1, 1), "59.9");
  // 0.29 * 100 is slightly below 29 in binary, so plain truncation would give 0.28.
  EXPECT_EQ(NumericString(0.29, 2, 2), "0.29");
  EXPECT_EQ(NumericString(4, 2, 2, ','), "4,00");
}
