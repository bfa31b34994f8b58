#pragma once
#include "engine/data/Terms.h"

namespace presentation {

// What the game can say by itself: before it has read the texts that it ships with, and where a language lacks one.
const engine::Terms& FirstTexts();

}  // namespace presentation
