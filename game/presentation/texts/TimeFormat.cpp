#include "game/presentation/texts/TimeFormat.h"

#include "engine/data/Localisation.h"

namespace presentation {

namespace {

enum Unit { Days, Hours, Minutes, Seconds };
constexpr const char* terms[] = {"uilabel_timer_d", "uilabel_timer_h", "uilabel_timer_m", "uilabel_timer_s"};
constexpr int64_t day = 24 * 60 * 60;

int SecondUnit(int first, int64_t seconds, TimeFormat format) {
  const bool omitsSeconds = seconds == 0 || format == TimeFormat::TwoNumbersNoSecondsIfMinutes;
  return first == Seconds || (first == Minutes && omitsSeconds) ? first : first + 1;
}

}  // namespace

std::string FormatTime(engine::TimeSpan span, TimeFormat format) {
  using enum TimeFormat;
  const int64_t seconds = span / std::chrono::seconds(1);
  const bool showsDays = format != HMS && format != HM;
  const int64_t numbers[] = {showsDays ? seconds / day : 0, (showsDays ? seconds % day : seconds) / 3600,
                             seconds / 60 % 60, seconds % 60};
  int first = Days;
  while (first < Seconds && numbers[first] <= 0) ++first;

  const bool showsTwoUnits = format == TwoNumbersOnly || format == TwoNumbersNoSecondsIfMinutes;
  if (showsTwoUnits && numbers[first] <= 0) return {};
  const bool hasSeconds = format != DHM && format != HM && seconds < day;
  const int last = showsTwoUnits ? SecondUnit(first, numbers[Seconds], format) : hasSeconds ? Seconds : Minutes;

  std::string text;
  for (int unit = std::min(first, last); unit <= last; ++unit) {
    text += fmt::format("{}{}{}", text.empty() ? "" : " ", numbers[unit], engine::Translate(terms[unit]));
  }
  return text;
}

}  // namespace presentation
