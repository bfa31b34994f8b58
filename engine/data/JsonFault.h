#pragma once
#include <string_view>

#include "engine/data/Json.h"

namespace engine {

// The error of a malformed document, with the place where it breaks: "Gems[3].Level: ...". The fast parser knows only
// that something is wrong; this reads slowly, and only then.
JsonError FaultOf(std::string_view document, const char* reason);

}  // namespace engine
