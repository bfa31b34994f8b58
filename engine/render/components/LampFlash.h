#pragma once
#include "engine/render/components/TimedEffect.h"

namespace engine {

// A short flash of light that something bright casts on its surroundings.
class LampFlash : public TimedEffect {
 public:
  Colour colour = colours::white;
  float strength = 2;
  float radius = 4;

  static void Describe(Description<LampFlash>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
