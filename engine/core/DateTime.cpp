/*
 * Converts between calendar fields, text and a single count of ticks. Parse reads its text from
 * left to right through a DateReader and hands the fields to the constructor, which checks their
 * upper limits and the date. In the other direction, the date getters count days from 1970 as the
 * chrono calendar does, and Format and ToText build on the getters. Rejected input throws
 * std::invalid_argument.
 */
#include "engine/core/DateTime.h"

#include <fmt/format.h>

#include <charconv>
#include <ctime>
#include <stdexcept>

#include "engine/core/Time.h"

namespace engine {

namespace {

using std::chrono::days;
using std::chrono::sys_days;

// Parses a date from left to right.
class DateReader {
 public:
  explicit DateReader(std::string_view text) : text(text), rest(text) {}

  int Number(size_t digits) {
    int value = 0;
    const char* end = rest.data() + std::min(digits, rest.size());
    // The length is checked first, so a short text fails before it is parsed. Stopping before
    // `end` means that a character wasn't a digit. from_chars accepts a minus sign, so "-5" is
    // caught by its value.
    if (rest.size() < digits || std::from_chars(rest.data(), end, value).ptr != end || value < 0) Fail();
    rest.remove_prefix(digits);
    return value;
  }
  bool Skip(char expected) {
    if (rest.empty() || rest.front() != expected) return false;
    rest.remove_prefix(1);
    return true;
  }
  void Expect(char expected) {
    if (!Skip(expected)) Fail();
  }
  TimeSpan Fraction() {
    TimeSpan fraction{0};
    // ".25" gives 2 * 1,000,000 + 5 * 100,000 = 2,500,000 ticks. From the eighth digit on, `unit`
    // is 0, so further digits are consumed but add nothing.
    for (int64_t unit = TimeSpan::period::den / 10; !rest.empty() && rest.front() >= '0' && rest.front() <= '9';
         unit /= 10) {
      fraction += TimeSpan((rest.front() - '0') * unit);
      rest.remove_prefix(1);
    }
    return fraction;
  }
  TimeSpan Zone() {
    // A missing zone counts as UTC, so the zero value's text, which has no "Z", can be read back.
    if (Skip('Z') || rest.empty()) return TimeSpan(0);
    const bool west = Skip('-');
    if (!west) Expect('+');
    const auto hours = std::chrono::hours(Number(2));
    Expect(':');
    const TimeSpan offset = hours + std::chrono::minutes(Number(2));
    return west ? -offset : offset;
  }
  void End() {
    if (!rest.empty()) Fail();
  }
  [[noreturn]] void Fail() const {
    throw std::invalid_argument(fmt::format("\"{}\" isn't a valid date and time", text));
  }

 private:
  std::string_view text, rest;
};

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
  const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                         std::chrono::day(static_cast<unsigned>(day))};
  if (!date.ok() || year < 1 || year > 9999 || hour > 23 || minute > 59 || second > 59)
    throw std::invalid_argument(
        fmt::format("Invalid date or time: {}-{}-{} {}:{}:{}", year, month, day, hour, minute, second));
  const TimeSpan time = std::chrono::hours(hour) + std::chrono::minutes(minute) + std::chrono::seconds(second);
  // sys_days counts from 1 January 1970, so unixStart moves the count to year 1.
  ticks = (unixStart + sys_days(date).time_since_epoch() + time).count();
}

DateTime DateTime::UtcNow() {
  return DateTime() + (unixStart + std::chrono::microseconds(Time::UnixMicroseconds()));
}

DateTime DateTime::LocalNow() {
  const DateTime now = UtcNow();
  if (Time::IsStepped()) return now;  // keeps reproducible runs independent of the time zone
  const std::time_t seconds = now.UnixSeconds();
  std::tm local{};
  localtime_r(&seconds, &local);
  // tm_gmtoff is in seconds east of UTC. The ticks themselves are shifted, so the result's Unix
  // time is no longer the real one.
  return now + std::chrono::seconds(local.tm_gmtoff);
}

std::chrono::year_month_day DateTime::Calendar() const {
  // Rounding down instead of towards zero keeps moments before 1970 on their own day: one tick
  // earlier is day -1, 31 December 1969.
  return sys_days(std::chrono::floor<days>(SinceUnixStart()));
}
int DateTime::Year() const {
  return static_cast<int>(Calendar().year());
}
int DateTime::Month() const {
  return static_cast<int>(static_cast<unsigned>(Calendar().month()));
}
int DateTime::Day() const {
  return static_cast<int>(static_cast<unsigned>(Calendar().day()));
}
engine::DayOfWeek DateTime::DayOfWeek() const {
  const std::chrono::weekday day(sys_days(std::chrono::floor<days>(SinceUnixStart())));
  return static_cast<engine::DayOfWeek>(day.c_encoding());
}

std::string DateTime::ToText() const {
  std::string text = Format("yyyy-MM-ddTHH:mm:ss");
  if (const int64_t fraction = ticks % TimeSpan::period::den) {
    text += fmt::format(".{:07}", fraction);
    // 2,500,000 ticks become ".2500000" and then ".25". The fraction isn't 0 here, so at least one
    // digit stays after the point.
    text.erase(text.find_last_not_of('0') + 1);
  }
  return ticks == 0 ? text : text + "Z";
}

DateTime DateTime::Parse(std::string_view text) {
  DateReader reader(text);
  const int year = reader.Number(4);
  reader.Expect('-');
  const int month = reader.Number(2);
  reader.Expect('-');
  const int day = reader.Number(2);
  if (!reader.Skip('T')) {
    reader.End();
    return DateTime(year, month, day);
  }
  const int hour = reader.Number(2);
  reader.Expect(':');
  const int minute = reader.Number(2);
  reader.Expect(':');
  const int second = reader.Number(2);
  const TimeSpan fraction = reader.Skip('.') ? reader.Fraction() : TimeSpan(0);
  const TimeSpan zone = reader.Zone();
  reader.End();
  // A positive offset is ahead of UTC and is therefore subtracted: 01:00 at "+03:00" becomes 22:00
  // on the day before. The addition saturates at the ends of the calendar.
  return DateTime(year, month, day, hour, minute, second) + (fraction - zone);
}

std::string DateTime::Format(std::string_view pattern) const {
  const auto value = [this](char letter) {
    switch (letter) {
      case 'y':
        return Year();
      case 'M':
        return Month();
      case 'd':
        return Day();
      case 'H':
        return Hour();
      case 'm':
        return Minute();
      case 's':
        return Second();
      default:
        return -1;
    }
  };
  std::string text;
  while (!pattern.empty()) {
    const char letter = pattern.front();
    // The length of a run of equal letters is the minimum width: in May, "M" gives 5 and "MM"
    // gives 05, while "yy" still gives all of 2026.
    const size_t width = std::min(pattern.find_first_not_of(letter), pattern.size());
    const int number = value(letter);
    text += number < 0 ? std::string(pattern.substr(0, width)) : fmt::format("{:0{}}", number, width);
    pattern.remove_prefix(width);
  }
  return text;
}

}  // namespace engine
