#pragma once
#include "engine/scene/AssetName.h"

namespace presentation {

// An event in content/sounds/handlers.
struct SoundKind {
  static constexpr const char* what = "sound";
  static bool Exists(const std::string& event);
};
using SoundName = engine::AssetName<SoundKind>;

}  // namespace presentation
