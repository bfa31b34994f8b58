#pragma once
#include <string>

namespace foundation {

// A duration as in "1:15". Whole hours are dropped.
std::string MinutesAndSeconds(double seconds);

// Truncates decimal places instead of rounding: 59.97 with one place is "59.9". Trailing zeros are left out, except for
// `minPlaces`. Empty for infinity and NaN.
std::string NumericString(double value, size_t minPlaces = 1, size_t maxPlaces = 9, char point = '.');

}  // namespace foundation
