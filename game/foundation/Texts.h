#pragma once
#include <string>
#include <string_view>

namespace foundation {

// Minutes and seconds, as on a clock: 1:15. Whole hours are left out.
std::string SecondToDateString(double second);

// Names the timers of heroes and offers: 32 hexadecimal digits.
std::string CreateMD5(std::string_view source);

}  // namespace foundation
