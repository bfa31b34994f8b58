/*
 * Formats durations and decimal numbers by cutting off surplus digits, though durations are first
 * rounded to milliseconds.
 */
#include "game/foundation/Texts.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdint>

namespace foundation {

std::string MinutesAndSeconds(double seconds) {
  // 59.9994 becomes 59999 ms, and the integer division leaves 59.
  const auto whole = static_cast<int64_t>(std::llround(seconds * 1000) / 1000);  // 59.9999 counts as 60
  return fmt::format("{}:{:02}", whole / 60 % 60, whole % 60);
}

std::string NumericString(double value, size_t minPlaces, size_t maxPlaces, char point) {
  if (!std::isfinite(value)) return {};
  std::array<char, 400> buffer;  // the longest value has 310 characters before the point
  // Without a precision, this writes the shortest digits that read back as the same value, so
  // 59.97 gains no stray digits.
  const auto end = std::to_chars(buffer.begin(), buffer.end(), value, std::chars_format::fixed).ptr;
  const std::string number(buffer.begin(), end);

  const size_t pointAt = std::min(number.find('.'), number.size());
  const std::string whole = number.substr(0, pointAt);
  std::string decimals = pointAt == number.size() ? "" : number.substr(pointAt + 1, maxPlaces);
  // If only zeros are left, the search returns npos, and adding 1 wraps to 0, which erases them
  // all.
  decimals.erase(decimals.find_last_not_of('0') + 1);  // trailing zeros
  if (decimals.size() < minPlaces) decimals.resize(minPlaces, '0');
  return whole + point + decimals;
}

}  // namespace foundation
