#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// The ambient light, sun and fog of a location, and the settings for post-processing. The defaults are those of the
// mineshaft.
struct SceneLight {
  Colour sky = Colour::FromHex("#6F88D0");  // lights surfaces that face upwards
  float skyStrength = 0.42f;
  Colour ground = Colour::FromHex("#3A3054");  // lights surfaces that face downwards
  float groundStrength = 0.26f;

  Vector3 towardsSun{-0.6f, 1, 0.3f};
  Colour sun = Colour::FromHex("#C4D4FF");
  float sunStrength = 1.25f;

  Colour rim = Colour::FromHex("#BFD4FF");  // the bright outline of creatures
  float rimStrength = 0.5f;

  Colour fog = Colour::FromHex("#0E1428");
  float fogStart = 14, fogEnd = 30;

  float exposure = 0.78f;
  float vignette = 0.55f;
  bool bloom = true;
  bool operator==(const SceneLight&) const = default;
};

SceneLight Blend(const SceneLight& from, const SceneLight& to, float fraction);

}  // namespace engine
