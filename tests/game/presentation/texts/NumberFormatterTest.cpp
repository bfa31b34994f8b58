/*
 * Checks how numbers, percentages and differences are shortened for display.
 */
#include "game/presentation/texts/NumberFormatter.h"

TEST(NumberFormatterTest, NumbersAreShortenedAndNeverRoundedUp) {
  // Two decimals are kept below 100 and none from there to 9999; from 10000 on, a suffix follows
  // and one decimal is kept below 100 units, so 10999 gives "10.9K". 0.29f is slightly less than
  // 0.29, yet must not be cut to "0.28". A result of zero loses its minus sign.
  const std::pair<float, const char*> cases[] = {
      {0, "0"},           {0.5f, "0.5"},       {0.999f, "0.99"},     {0.29f, "0.29"},    {12.5f, "12.5"},
      {99.999f, "99.99"}, {999, "999"},        {999.9f, "999"},      {1099, "1099"},     {9999.9f, "9999"},
      {10000, "10K"},     {10999, "10.9K"},    {12345, "12.3K"},     {999999, "999K"},   {1e6f, "1M"},
      {9999999, "9.9M"},  {123456789, "123M"}, {1234567890, "1.2B"}, {-12345, "-12.3K"}, {-0.001f, "0"},
      {123e9f, "123B"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(presentation::NumberFormatter::Format(number), text) << number;
}

TEST(NumberFormatterTest, SmallPercentagesAreNeverShownAsZero) {
  // 0.28 percent is shown with a decimal, since a whole number would read "0%".
  EXPECT_EQ(presentation::NumberFormatter::FormatPercent(0.0028f), "0.3%");
  EXPECT_EQ(presentation::NumberFormatter::FormatPercent(0.35f), "35%");
  EXPECT_EQ(presentation::NumberFormatter::FormatPercent(0), "0%");
}

TEST(NumberFormatterTest, DifferencesAreColoured) {
  EXPECT_EQ(presentation::NumberFormatter::GetFormattedModifier(12345), "<color=#A8F07C>+12.3K</color>");
  // The minus here is the typographic sign, unlike the hyphen that Format puts before "-12.3K".
  EXPECT_EQ(presentation::NumberFormatter::GetFormattedModifier(-3), "<color=#FF8468>−3</color>");
  EXPECT_EQ(presentation::NumberFormatter::GetFormattedModifier(0), "0");
}

TEST(NumberFormatterTest, DifferenceMatchesTheDisplayedNumbers) {
  // Both numbers are cut as displayed: 199 - 172 = 27, not 26.6. Below 100 the decimals are
  // visible and count.
  EXPECT_FLOAT_EQ(presentation::NumberFormatter::Difference(199.3f, 172.7f), 27);
  EXPECT_FLOAT_EQ(presentation::NumberFormatter::Difference(195.1f, 185.9f), 10);
  EXPECT_FLOAT_EQ(presentation::NumberFormatter::Difference(414.8f, 0), 414);
  EXPECT_FLOAT_EQ(presentation::NumberFormatter::Difference(99.3f, 72.7f), 26.6f);
}

TEST(NumberFormatterTest, DifferenceOnlyChangesItsSignIfTheNumbersAreSwapped) {
  // One number above 100 is enough to cut both: 117 - 82 = 35, where the exact difference is 35.7.
  EXPECT_FLOAT_EQ(presentation::NumberFormatter::Difference(117.9f, 82.2f), 35);
  EXPECT_FLOAT_EQ(presentation::NumberFormatter::Difference(82.2f, 117.9f), -35);
}
