#pragma once
#include "engine/render/seen/Timed.h"

namespace engine {

// Light that something bright throws on what stands about it for a moment.
class LampFlash : public Timed {
 public:
  Colour colour = colours::white;
  float strength = 2;
  float radius = 4;

  static void Describe(Description<LampFlash>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
