#pragma once
#include <string_view>

#include "engine/data/Json.h"

namespace engine {

// Finds where a malformed document breaks and returns an error with that location: "Gems[3].Level: ...". The fast
// parser only knows that something is wrong, so this slower one runs after it has failed.
JsonError LocateJsonError(std::string_view document, const char* reason);

}  // namespace engine
