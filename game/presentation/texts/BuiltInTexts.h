#pragma once
#include "engine/data/Terms.h"

namespace presentation {

// Built-in texts: for use before the game has loaded the texts it ships with, and where a language lacks one.
const engine::Terms& BuiltInTexts();

}  // namespace presentation
