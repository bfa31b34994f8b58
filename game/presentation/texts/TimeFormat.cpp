#include "game/presentation/texts/TimeFormat.h"

#include "engine/data/Localisation.h"

namespace presentation {

namespace {

enum Unit { Days, Hours, Minutes, Seconds };
constexpr const char* terms[] = {"uilabel_timer_d", "uilabel_timer_h", "uilabel_timer_m", "uilabel_timer_s"};
constexpr int64_t day = 24 * 60 * 60;

int LastOfTwo(int first, int64_t seconds, TimeFormat format) {
  const bool isBareMinutes = seconds == 0 || format == TimeFormat::TwoNumbersNoSecondsIfMinutes;
  return first == Seconds || (first == Minutes && isBareMinutes) ? first : first + 1;
}

}  // namespace

std::string FormatTime(engine::TimeSpan span, TimeFormat format) {
  using enum TimeFormat;
  const int64_t whole = span / std::chrono::seconds(1);
  const bool knowsDays = format != HMS && format != HM;
  const int64_t numbers[] = {knowsDays ? whole / day : 0, (knowsDays ? whole % day : whole) / 3600, whole / 60 % 60,
                             whole % 60};
  int first = Days;
  while (first < Seconds && numbers[first] <= 0) ++first;

  const bool isOfTwo = format == TwoNumbersOnly || format == TwoNumbersNoSecondsIfMinutes;
  if (isOfTwo && numbers[first] <= 0) return {};
  const bool hasSeconds = format != DHM && format != HM && whole < day;
  const int last = isOfTwo ? LastOfTwo(first, numbers[Seconds], format) : hasSeconds ? Seconds : Minutes;

  std::string text;
  for (int unit = std::min(first, last); unit <= last; ++unit) {
    text += fmt::format("{}{}{}", text.empty() ? "" : " ", numbers[unit], engine::Translate(terms[unit]));
  }
  return text;
}

}  // namespace presentation
