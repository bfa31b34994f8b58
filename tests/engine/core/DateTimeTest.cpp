/*
 * Checks the calendar, the limits and the text forms of DateTime. Values range from the default,
 * which is the start of year 1, to the year 9999, and arithmetic beyond that stops at the limit.
 */
#include "engine/core/DateTime.h"

#include <gtest/gtest.h>

using engine::DateTime;
using namespace std::chrono_literals;

TEST(DateTimeTest, CalendarArithmeticIsCorrect) {
  const DateTime time(2024, 12, 31, 23, 59, 58);
  EXPECT_EQ(time.DayOfWeek(), engine::DayOfWeek::Tuesday);
  EXPECT_EQ((time + 2s), DateTime(2025, 1, 1));
  EXPECT_EQ(time.Date(), DateTime(2024, 12, 31));
  // The year 2025 starts at 1735689600, two seconds later.
  EXPECT_EQ(time.UnixSeconds(), 1735689598);
  EXPECT_EQ(DateTime::FromUnixMilliseconds(1735689598000), time);
  // A millisecond before 1970 belongs to second -1, so this rounds down and not towards zero.
  EXPECT_EQ(DateTime::FromUnixMilliseconds(-1).UnixSeconds(), -1);
  EXPECT_THROW(DateTime(2025, 2, 29), std::invalid_argument);
}

TEST(DateTimeTest, WholeDaysRoundTowardsZero) {
  // These are 47 hours, thus one whole day. In the other direction, rounding down would give -2
  // instead of -1.
  EXPECT_EQ(engine::WholeDays(DateTime(2026, 3, 3) - DateTime(2026, 3, 1, 1)), 1);
  EXPECT_EQ(engine::WholeDays(DateTime(2026, 3, 1, 1) - DateTime(2026, 3, 3)), -1);
}

TEST(DateTimeTest, ArithmeticStaysWithinTheValidRange) {
  // The default value is the earliest time, so subtracting from it leaves it unchanged.
  const DateTime never;
  EXPECT_FALSE(never.CanAdd(-1s));
  EXPECT_EQ(never - 1s, never);
  EXPECT_FALSE(DateTime(9999, 12, 31).CanAdd(engine::TimeSpan::max()));
  EXPECT_EQ((DateTime(9999, 12, 31) + engine::TimeSpan::max()).Year(), 9999);
}

TEST(DateTimeTest, TextRoundTripsAndInvalidTextThrows) {
  const struct {
    DateTime time;
    const char* text;
  } cases[] = {
      {DateTime(), "0001-01-01T00:00:00"},  // the only one without a "Z"
      {DateTime(2026, 5, 1, 13, 45, 7), "2026-05-01T13:45:07Z"},
      {DateTime(2026, 5, 1, 13, 45, 7) + 250ms, "2026-05-01T13:45:07.25Z"},
  };
  for (const auto& [time, text] : cases) {
    EXPECT_EQ(time.ToText(), text);
    EXPECT_EQ(DateTime::Parse(text), time);
  }
  // The offset is subtracted: 01:00 at +03:00 is 22:00 UTC on the day before.
  EXPECT_EQ(DateTime::Parse("2026-05-01T01:00:00+03:00"), DateTime(2026, 4, 30, 22));
  // Near misses: no text, single digits, no seconds, an unknown suffix, a 13th month and a
  // negative year.
  for (const char* wrong : {"", "2026-5-1", "2026-05-01T13:45", "2026-05-01T13:45:07X", "2026-13-01", "-001-01-01"})
    EXPECT_THROW(DateTime::Parse(wrong), std::invalid_argument) << wrong;
}

TEST(DateTimeTest, FormatFollowsThePattern) {
  const DateTime time(2026, 5, 1, 7, 4, 9);
  EXPECT_EQ(time.Format("dd.MM.yyyy HH:mm"), "01.05.2026 07:04");
  // A single H has no leading zero. Capital MM is the month and small mm the minute.
  EXPECT_EQ(time.Format("yyyy-MM-dd_H.mm.ss"), "2026-05-01_7.04.09");
}
