#pragma once
#include "engine/render/seen/Drawn.h"

namespace engine {

// A lamp at its object's place. A flame flickers.
class LampView : public Drawn {
 public:
  Colour colour = colours::white;
  float strength = 1;
  float radius = 5;
  float flicker = 0;  // the share by which its strength changes

  static void Describe(Description<LampView>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
