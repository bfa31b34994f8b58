#pragma once
#include "engine/ui/Element.h"

namespace engine {

// The looks that panels share. Each value can be overridden. Everything that can be pressed has a look of its own, so
// that players recognise it.
enum class PanelStyle {
  Plain,  // flat, in its tint colour
  Panel,  // background for anything that is read
  Small,  // the same for a single line, like a sign
  Chip,   // for key labels and levels
  Button,
  Main,  // the main button of a screen
  Danger,
  Chosen,  // selected tab or footer button
  Skill,
  Empty,  // an empty cell
  Badge,
  Tool,    // a button with an icon
  Row,     // a row of a list
  Recess,  // stats within a panel
  Tag,     // a tag on something for sale
  Price,   // the price on the main button
  Thing,   // everything about one item, in the colours of its rarity
};

// A rectangle with cut corners, a border and a vertical gradient.
class Panel : public Element {
 public:
  Panel() { takesPresses = true; }
  static void Describe(Description<Panel>& d);

  PanelStyle Style() const { return style; }
  void SetStyle(PanelStyle value) { style = value; }
  void SetEdge(Colour value) { edgeColour = value; }
  void SetFill(Colour newTop, Colour newBottom) { top = newTop, bottom = newBottom; }

  void Paint(Painter& painter) const override;

 private:
  PanelStyle style = PanelStyle::Panel;
  // These override the style if they are set.
  float cut = -1, edge = -1;
  Colour edgeColour = colours::clear, top = colours::clear, bottom = colours::clear;
};

// The outline of a rectangle whose corners are cut off by this much. The points are in this order:
//     3 --- 4
//   2         5
//   1         6
//     0 --- 7
std::array<Vector2, 8> CutCorners(const Rect& rect, float cut);

}  // namespace engine
