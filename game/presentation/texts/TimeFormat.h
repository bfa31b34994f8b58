#pragma once
#include <string>

#include "engine/core/DateTime.h"

namespace presentation {

// The units in which a duration is shown, by their initials. The last two formats start with the largest unit that
// isn't 0 and show the next one at most. For less than a second, they return an empty text.
enum class TimeFormat { DHMS = 1, DHM, HMS, HM, TwoNumbersOnly, TwoNumbersNoSecondsIfMinutes };

// For example 1d 2h 3m, 26h 3m or 4s. Seconds are omitted from one day on.
std::string FormatTime(engine::TimeSpan span, TimeFormat format);

}  // namespace presentation
