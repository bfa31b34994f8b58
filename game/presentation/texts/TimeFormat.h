#pragma once
#include <string>

#include "engine/core/DateTime.h"

namespace presentation {

// The units that a length of time is shown in, by their letters. The last two show the two largest that it has.
enum class TimeFormat { DHMS = 1, DHM, HMS, HM, TwoNumbersOnly, TwoNumbersNoSecondsIfMinutes };

// 1d 2h 3m, 26h 3m, 4s. Seconds are left out once there are days.
std::string FormatTime(engine::TimeSpan span, TimeFormat format);

}  // namespace presentation
