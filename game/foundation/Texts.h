#pragma once
#include <string>
#include <string_view>

namespace foundation {

// Minutes and seconds, as on a clock: 1:15. Whole hours are left out.
std::string SecondToDateString(double second);

// A number with its places cut, never rounded up: 59.97 with one place is 59.9. Nothing for what is no number.
std::string NumericString(double value, size_t fewestPlaces = 1, size_t mostPlaces = 9, char point = '.');

// Names the timers of heroes and offers: 32 hexadecimal digits.
std::string CreateMD5(std::string_view source);

}  // namespace foundation
