#include "game/presentation/texts/NumberFormatter.h"

#include <fmt/format.h>

#include <algorithm>
#include <cfloat>
#include <cmath>

#include "engine/data/Localisation.h"

namespace presentation::NumberFormatter {

namespace {

// How numbers of a certain size are shown
struct Scale {
  double below;  // the numbers are less than this
  double unit;
  const char* sign;
  int places;  // decimal places
};
constexpr Scale scales[] = {
    {.below = 100, .unit = 1, .sign = "", .places = 2},             // 12.34
    {.below = firstShortened, .unit = 1, .sign = "", .places = 0},  // 1234
    {.below = 1e5, .unit = 1e3, .sign = "K", .places = 1},          // 12.3K
    {.below = 1e6, .unit = 1e3, .sign = "K", .places = 0},          // 123K
    {.below = 1e8, .unit = 1e6, .sign = "M", .places = 1},          // 12.3M
    {.below = 1e9, .unit = 1e6, .sign = "M", .places = 0},          // 123M
    {.below = 1e11, .unit = 1e9, .sign = "B", .places = 1},         // 12.3B
};
constexpr Scale largest{.below = INFINITY, .unit = 1e9, .sign = "B", .places = 0};  // 123B, 1234B

const Scale& ScaleOf(double size) {
  for (const Scale& scale : scales) {
    if (size < scale.below) return scale;
  }
  return largest;
}

double Truncate(double number, int places) {
  // As a float, 0.29 is 0.28999999. Without a tolerance, it would become 0.28.
  constexpr double tolerance = 1.0 + FLT_EPSILON / 2;
  const double power = std::pow(10, places);
  return std::trunc(number * power * tolerance) / power;
}

}  // namespace

std::string Format(float number) {
  const Scale& scale = ScaleOf(std::abs(number));
  const double shown = Truncate(number / scale.unit, scale.places) + 0.0;  // the sum turns -0 into 0
  return Localised(fmt::format("{}{}", shown, scale.sign));
}

std::string Localised(std::string number) {
  if (const size_t point = number.find('.'); point != std::string::npos)
    number.replace(point, 1, engine::Translate("uilabel_global_decimalpoint"));
  return number;
}

std::string FormatMoney(double amount, const std::string& currency) {
  return Localised(fmt::format("{:.2f} {}", amount, engine::Translate("currency_" + currency)));
}

// Below 1%, there is a decimal place, so that small values aren't shown as 0%.
std::string FormatPercent(float fraction) {
  const float percent = fraction * 100;
  return percent > 0 && percent < 1 ? Localised(fmt::format("{:.1f}%", percent)) : fmt::format("{:.0f}%", percent);
}

std::string GetFormattedModifier(float difference) {
  if (difference == 0) return "0";
  const char* pattern = difference > 0 ? "<color=#A8F07C>+{}</color>" : "<color=#FF8468>−{}</color>";
  return fmt::format(fmt::runtime(pattern), Format(std::abs(difference)));
}

float Difference(float value, float compared) {
  const int places = std::max(std::abs(value), std::abs(compared)) < 100 ? 2 : 0;
  return static_cast<float>(Truncate(value, places) - Truncate(compared, places));
}

}  // namespace presentation::NumberFormatter
