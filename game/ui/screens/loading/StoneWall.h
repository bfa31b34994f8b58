#pragma once
#include <vector>

#include "engine/ui/Element.h"

namespace ui {

// Something below a wall's object that lights the wall.
struct WallLamp {
  engine::Colour light;  // may exceed 1
  float reach = 325;     // where it ends
  float breadth = 1;     // above 1 it reaches further to the sides
  virtual float Flicker() const { return 1; }

 protected:
  ~WallLamp() = default;
};

// Bevelled blocks in courses, as wide as the window.
class StoneWall : public engine::Element {
 public:
  static void Describe(engine::Description<StoneWall>& d);
  void OnStart() override;
  void Paint(engine::Painter& painter) const override;

 private:
  void Build() const;
  void AddBlock(const engine::Rect& block, engine::Colour stone) const;
  void AddFacet(const std::array<engine::Vector2, 4>& corners, engine::Colour stone) const;
  void AddCorner(engine::Vector2 corner, engine::Colour stone) const;

  struct Lamp {
    engine::Ref<WallLamp> source;
    engine::Vector2 place;
  };
  std::vector<Lamp> lamps;

  // Light is worked out once for each corner and lamp; a picture only adds it up.
  mutable std::vector<engine::PaintVertex> corners;
  mutable std::vector<engine::Colour> shares;
  mutable float builtFor = 0;  // the width of the window
};

}  // namespace ui
