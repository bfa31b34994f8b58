/*
 * Checks each time format against the same durations.
 */
#include "game/presentation/texts/TimeFormat.h"

using enum presentation::TimeFormat;

// From one day on, no format shows seconds.
TEST(TimeFormatTest, EachFormatShowsItsUnits) {
  // 93784 seconds are 86400 + 7384, that is 1 day, 2 hours, 3 minutes and 4 seconds; without days
  // the hours add up to 26. Zeros after the first unit stay, except that both formats of two
  // numbers drop "0s" after minutes. They show nothing at all for 0.
  const struct {
    int64_t seconds;
    const char *dhms, *dhm, *hms, *hm, *two, *twoNoSeconds;
  } cases[] = {
      {93784, "1d 2h 3m", "1d 2h 3m", "26h 3m", "26h 3m", "1d 2h", "1d 2h"},
      {7384, "2h 3m 4s", "2h 3m", "2h 3m 4s", "2h 3m", "2h 3m", "2h 3m"},
      {184, "3m 4s", "3m", "3m 4s", "3m", "3m 4s", "3m"},
      {180, "3m 0s", "3m", "3m 0s", "3m", "3m", "3m"},
      {4, "4s", "0m", "4s", "0m", "4s", "4s"},
      {86400, "1d 0h 0m", "1d 0h 0m", "24h 0m", "24h 0m", "1d 0h", "1d 0h"},
      {0, "0s", "0m", "0s", "0m", "", ""},
  };
  for (const auto& c : cases) {
    const auto shown = [&](presentation::TimeFormat format) {
      return presentation::FormatTime(std::chrono::seconds(c.seconds), format);
    };
    EXPECT_EQ(shown(DHMS), c.dhms);
    EXPECT_EQ(shown(DHM), c.dhm);
    EXPECT_EQ(shown(HMS), c.hms);
    EXPECT_EQ(shown(HM), c.hm);
    EXPECT_EQ(shown(TwoNumbersOnly), c.two);
    EXPECT_EQ(shown(TwoNumbersNoSecondsIfMinutes), c.twoNoSeconds);
  }
}
