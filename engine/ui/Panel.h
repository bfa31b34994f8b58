#pragma once
#include "engine/ui/Element.h"

namespace engine {

// The looks that panels share; each value can be set apart as well. What can be pressed has one of its own: a player
// must see it.
enum class PanelStyle {
  Plain,  // flat, in its tint
  Panel,  // behind everything that is read
  Small,  // a sign: the same for a single line
  Chip,   // key plates, levels
  Button,
  Main,  // the one button of a screen
  Danger,
  Chosen,  // tab or footer button
  Skill,
  Empty,  // a cell without anything
  Badge,
  Tool,    // a button with a picture
  Row,     // one of a list
  Recess,  // figures within a panel
  Tag,     // hangs on what is sold
  Price,   // on the main button
  Thing,   // says all about one thing, in the colours of its rarity
};

// A rectangle with cut corners, an edge and a fill that runs from top to bottom.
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
  // Where these are not set, the style decides.
  float cut = -1, edge = -1;
  Colour edgeColour = colours::clear, top = colours::clear, bottom = colours::clear;
};

// A rectangle whose corners are cut by that much.
std::array<Vector2, 8> CutCorners(const Rect& place, float cut);

}  // namespace engine
