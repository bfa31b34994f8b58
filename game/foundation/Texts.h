#pragma once
#include <string>
#include <string_view>

namespace foundation {

// Minutes and seconds, as in "1:15". Whole hours are dropped.
std::string SecondToDateString(double second);

// Truncates decimal places instead of rounding: 59.97 with one place is "59.9". Empty for infinity and NaN.
std::string NumericString(double value, size_t minPlaces = 1, size_t maxPlaces = 9, char point = '.');

// 32 hexadecimal digits. Used to name the timers of heroes and offers.
std::string CreateMD5(std::string_view source);

}  // namespace foundation
