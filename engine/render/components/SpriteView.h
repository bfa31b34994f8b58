#pragma once
#include "engine/render/components/Drawable.h"

namespace engine {

// A permanent sprite, such as the halo of a flame or a column of light over something precious.
class SpriteView : public Drawable {
 public:
  SpriteKind kind = SpriteKind::Disc;
  Vector2 size{1, 1};
  bool upright = false;  // its height follows the object's up direction
  Colour colour = colours::white;
  float strength = 1;

  static void Describe(Description<SpriteView>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
