#pragma once
#include <vector>

#include "engine/ui/Element.h"

namespace ui {

// A light source for a wall. Its object must be a descendant of the wall's object.
struct WallLamp {
  engine::Colour light;  // may exceed 1
  float reach = 325;     // where the light ends
  float breadth = 1;     // above 1, the light reaches further to the sides
  virtual float Flicker() const { return 1; }

 protected:
  ~WallLamp() = default;
};

// Rows of bevelled stone blocks across the whole window.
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
    engine::Vector2 position;
  };
  std::vector<Lamp> lamps;

  // The light from each lamp is precomputed for each vertex, so a frame only has to add it up.
  mutable std::vector<engine::PaintVertex> corners;
  mutable std::vector<engine::Colour> shares;  // for each corner: the ambient light, then one for each lamp
  mutable float builtFor = 0;                  // width of the window
};

}  // namespace ui
