#pragma once
#include "game/tutorial/Step.h"

namespace tutorial {

// A lesson may have overlooked what players can do. To find that out, analytics gets a report if something happens that
// the current step doesn't expect. Call this for events that haven't ended the step.
bool IsExpected(std::string_view event, const Step& step);

}  // namespace tutorial
