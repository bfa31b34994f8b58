#pragma once
#include <chrono>
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// A duration in ticks of 100 ns. Whole standard durations convert implicitly: Clock::Time() + std::chrono::hours(8)
using TimeSpan = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;

constexpr TimeSpan FromSeconds(double seconds) {
  return TimeSpan(static_cast<int64_t>(seconds * TimeSpan::period::den));
}
constexpr double TotalSeconds(TimeSpan span) {
  return static_cast<double>(span.count()) / TimeSpan::period::den;
}
constexpr int WholeDays(TimeSpan span) {
  return static_cast<int>(std::chrono::duration_cast<std::chrono::days>(span).count());
}

enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A date and time from year 1 to 9999, in UTC unless it came from LocalNow. The default value (zero) means "never".
class DateTime {
 public:
  constexpr DateTime() = default;
  constexpr explicit DateTime(int64_t ticks) : ticks(ticks) {}  // 100 ns each, since 1 January of year 1
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  static DateTime UtcNow();  // the device's clock; game rules use a Clock instead
  static DateTime LocalNow();
  static constexpr DateTime FromUnixMilliseconds(int64_t value) { return DateTime() + (unixStart + Millis(value)); }

  constexpr int64_t Ticks() const { return ticks; }
  constexpr int64_t UnixSeconds() const { return std::chrono::floor<Seconds>(SinceUnixStart()).count(); }
  constexpr int64_t UnixMilliseconds() const { return std::chrono::floor<Millis>(SinceUnixStart()).count(); }

  int Year() const;
  int Month() const;  // 1 to 12
  int Day() const;    // 1 to 31
  engine::DayOfWeek DayOfWeek() const;
  constexpr DateTime Date() const { return DateTime(ticks - TimeOfDay().count()); }  // midnight of that day
  constexpr TimeSpan TimeOfDay() const { return TimeSpan(ticks % TimeSpan(std::chrono::days(1)).count()); }
  int Hour() const { return static_cast<int>(TimeOfDay() / std::chrono::hours(1)); }
  int Minute() const { return static_cast<int>(TimeOfDay() / std::chrono::minutes(1) % 60); }
  int Second() const { return static_cast<int>(TimeOfDay() / Seconds(1) % 60); }

  // "2026-05-01T13:45:07Z". Includes fractional seconds only if there are any, and no "Z" for the zero value.
  std::string ToText() const;
  // Parses the format of ToText, or a date alone. Time zone offsets such as "+03:00" are converted to UTC.
  static DateTime Parse(std::string_view text);
  // Takes a pattern like "yyyy-MM-dd HH:mm:ss". A single letter omits the leading zero; other characters are copied.
  std::string Format(std::string_view pattern) const;

  constexpr bool CanAdd(TimeSpan span) const { return span.count() >= -ticks && span.count() <= lastTick - ticks; }
  // Saturates at the first or last moment of the calendar.
  friend constexpr DateTime operator+(DateTime time, TimeSpan span) {
    if (time.CanAdd(span)) return DateTime(time.ticks + span.count());
    return DateTime(span.count() < 0 ? 0 : lastTick);
  }
  friend constexpr DateTime operator-(DateTime time, TimeSpan span) { return time + -span; }
  friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a.ticks - b.ticks); }
  constexpr auto operator<=>(const DateTime&) const = default;

 private:
  using Seconds = std::chrono::seconds;
  using Millis = std::chrono::milliseconds;
  static constexpr TimeSpan unixStart = std::chrono::days(719162);
  static constexpr int64_t lastTick = 3'155'378'975'999'999'999;

  constexpr TimeSpan SinceUnixStart() const { return TimeSpan(ticks) - unixStart; }
  std::chrono::year_month_day Calendar() const;

  int64_t ticks = 0;
};

// The time source for game rules. Its value doesn't change during a frame.
class Clock {
 public:
  virtual ~Clock() = default;
  virtual DateTime Time() const = 0;
};

}  // namespace engine
