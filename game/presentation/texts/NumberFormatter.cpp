#include "game/presentation/texts/NumberFormatter.h"

#include <fmt/format.h>

#include <cfloat>
#include <cmath>

#include "engine/data/Localisation.h"

namespace presentation::NumberFormatter {

namespace {

struct Scale {
  double unit;
  const char* sign;
  int decimals;  // decimal places
};

// Numbers below 100 have up to two decimal places; all others show three digits at most.
Scale ScaleOf(double size) {
  if (size < 100) return {1, "", 2};
  if (size < 1e3) return {1, "", 0};
  for (const auto& [unit, sign] : {std::pair{1e3, "K"}, {1e6, "M"}}) {
    if (size < unit * 1e3) return {unit, sign, size < unit * 100 ? 1 : 0};
  }
  return {1e9, "B", size < 1e11 ? 1 : 0};
}

double Truncate(double number, int places) {
  constexpr double tolerance = 1.0 + FLT_EPSILON / 2;  // as a float, 0.29 is slightly less
  const double power = std::pow(10, places);
  return std::trunc(number * power * tolerance) / power;
}

}  // namespace

std::string Format(float number) {
  const auto [unit, sign, places] = ScaleOf(std::abs(number));
  const double shown = Truncate(number / unit, places) + 0.0;  // the sum turns -0 into 0
  return Localised(fmt::format("{}{}", shown, sign));
}

std::string Localised(std::string number) {
  if (const size_t point = number.find('.'); point != std::string::npos)
    number.replace(point, 1, engine::Translate("uilabel_global_decimalpoint"));
  return number;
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
  const int places = std::abs(value) < 100 ? 2 : 0;
  return static_cast<float>(Truncate(value, places) - Truncate(compared, places));
}

}  // namespace presentation::NumberFormatter
