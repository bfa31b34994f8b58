#pragma once
#include "engine/scene/KnownName.h"

namespace presentation {

// An event in content/sounds/handlers.
struct SoundKind {
  static constexpr const char* what = "sound";
  static bool Knows(const std::string& event);
};
using SoundName = engine::KnownName<SoundKind>;

}  // namespace presentation
