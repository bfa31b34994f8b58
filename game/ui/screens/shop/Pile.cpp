/*
 * Paints a heap of identical icons from a fixed table of layouts, one for each size of heap. Paint
 * draws the spots in the order of the table, so later icons cover earlier ones.
 */
#include "game/ui/screens/shop/Pile.h"

#include <algorithm>
#include <vector>

#include "engine/scene/Description.h"
#include "engine/ui/UiAtlas.h"

namespace ui {

namespace {

struct Spot {
  engine::Vector2 position;  // centre of the icon
  float size;
};

// Sorted from back to front.
const std::vector<Spot>& SpotsOf(int count) {
  static const std::vector<Spot> heaps[] = {
      {{{0, 0}, 60}},
      {{{17, 3}, 60}, {{-17, -5}, 46}},
      {{{0, 8}, 64}, {{-27, -8}, 44}, {{27, -8}, 44}},
      {{{-13, 8}, 62}, {{15, 3}, 56}, {{-38, -11}, 40}, {{37, -11}, 40}},
      {{{-20, 9}, 58}, {{20, 9}, 58}, {{-41, -12}, 40}, {{41, -12}, 40}, {{0, -7}, 60}},
      {{{0, 26}, 58}, {{-27, 13}, 56}, {{27, 13}, 56}, {{-46, -13}, 40}, {{46, -13}, 40}, {{0, -7}, 62}},
  };
  // Counts outside the table use its nearest end: 0 gives the single icon, and 9 becomes 6 and so
  // index 5, the last heap.
  return heaps[std::clamp(count, 1, 6) - 1];
}

}  // namespace

void Pile::Describe(engine::Description<Pile>& d) {
  d.Inherit<Element>();
  FIELDS(icon, count);
}

void Pile::Paint(engine::Painter& painter) const {
  engine::UiAtlas& atlas = engine::UiAtlas::Shared();
  const int iconIndex = atlas.FindIcon(icon).value();
  const engine::Vector2 middle = Local().Centre();
  for (const auto& [position, size] : SpotsOf(count)) {
    // Turns a centre into a corner: the spot {-17, -5} of size 46 starts at the middle plus {-40,
    // -28}.
    const engine::Vector2 corner = middle + position - engine::Vector2{size, size} / 2;
    painter.Draw(atlas.Icon(iconIndex, size / painter.LocalUnitsPerPixel()), {corner.x, corner.y, size, size}, colour);
  }
}

}  // namespace ui
