/*
 * Splits a duration into whole units and joins a range of them, from the largest that isn't 0 to
 * the last that the format allows, with translated unit signs.
 */
#include "game/presentation/texts/TimeFormat.h"

#include "engine/data/Localisation.h"

namespace presentation {

namespace {

enum Unit { Days, Hours, Minutes, Seconds };
constexpr const char* terms[] = {"uilabel_timer_d", "uilabel_timer_h", "uilabel_timer_m", "uilabel_timer_s"};
constexpr int64_t day = 24 * 60 * 60;

// The last unit of the formats that show two numbers at most.
int LastOfTwo(int largest, int64_t seconds, TimeFormat format) {
  const bool omitsSeconds = seconds == 0 || format == TimeFormat::TwoNumbersNoSecondsIfMinutes;
  // Only seconds are dropped when they are 0: 120 seconds give 2m, but 3600 give 1h 0m.
  return largest == Seconds || (largest == Minutes && omitsSeconds) ? largest : largest + 1;
}

}  // namespace

std::string FormatTime(engine::TimeSpan span, TimeFormat format) {
  using enum TimeFormat;
  const int64_t seconds = span / std::chrono::seconds(1);
  const bool showsDays = format != HMS && format != HM;
  // Without days, the hours run past 23: 93780 seconds are 26h 3m in HM, but 1d 2h 3m in DHM.
  const int64_t numbers[] = {showsDays ? seconds / day : 0, (showsDays ? seconds % day : seconds) / 3600,
                             seconds / 60 % 60, seconds % 60};
  int largest = Days;
  while (largest < Seconds && numbers[largest] <= 0) ++largest;

  const bool showsSeconds = format != DHM && format != HM && seconds < day;
  int last = showsSeconds ? Seconds : Minutes;
  if (format == TwoNumbersOnly || format == TwoNumbersNoSecondsIfMinutes) {
    if (numbers[largest] <= 0) return {};
    last = LastOfTwo(largest, numbers[Seconds], format);
  }

  std::string text;
  // In HM, 30 seconds make Seconds the largest unit, which is beyond the last one. The minimum
  // starts at Minutes, so the text is 0m instead of empty.
  for (int unit = std::min(largest, last); unit <= last; ++unit) {
    text += fmt::format("{}{}{}", text.empty() ? "" : " ", numbers[unit], engine::Translate(terms[unit]));
  }
  return text;
}

}  // namespace presentation
