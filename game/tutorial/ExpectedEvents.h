#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// Analytics gets a report if something happens that the current step of the tutorial doesn't expect, because a lesson
// may have overlooked what players can do. Call this for an event that hasn't ended the step.
bool IsExpected(std::string_view event, const Step& step);

}  // namespace tutorial
