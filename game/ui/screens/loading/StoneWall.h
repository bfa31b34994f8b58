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

// Rows of bevelled stone blocks across the whole window, lit by lamps.
//
// The wall is drawn as triangles, and each of their vertices has its own colour. How much each lamp adds to it is only
// calculated when the size of the window changes. Then a frame only has to add up these colours.
class StoneWall : public engine::Element {
 public:
  static void Describe(engine::Description<StoneWall>& d);
  void Paint(engine::Painter& painter) const override;

 private:
  struct Lamp {
    engine::Ref<WallLamp> source;
    engine::Vector2 position;
    std::vector<engine::Colour> colours;  // what it adds to each vertex while it doesn't flicker
  };
  struct Facet {  // a flat part of a block
    engine::Vector2 bottomLeft, topLeft, topRight, bottomRight;
  };

  void Build() const;
  void FindLamps() const;
  void AddRow(int row, float y, float height) const;
  void AddBlock(const engine::Rect& block, engine::Colour stone) const;
  void AddFacet(const Facet& facet, engine::Colour stone) const;
  void AddVertex(engine::Vector2 position, engine::Colour stone) const;

  mutable std::vector<engine::PaintVertex> vertices;
  mutable std::vector<engine::Colour> unlit;  // the colour of each vertex without lamps
  mutable std::vector<Lamp> lamps;
  mutable engine::Vector2 builtSize;  // of the window, when the wall was last built
};

}  // namespace ui
