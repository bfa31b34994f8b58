/*
 * Paints a rectangle with cut corners, filled with a vertical gradient, with an optional soft
 * shadow and border. A table holds the look of each style. Paint copies one entry, puts the
 * panel's own values over it and then, if the panel is greyed out, the disabled colours over
 * those. After that it draws the shadow, the fill and the border, each on top of the one before.
 * The order of the points from CutCorners matters, because the fill of the upper part picks some
 * of them by index.
 */
#include "engine/ui/Panel.h"

#include "engine/scene/Description.h"

namespace engine {

namespace {

enum class Shade {
  Even,    // a gradient from top to bottom
  Bands,   // two flat halves
  Fading,  // the colour of the top fades out within the upper third; the rest is flat
};

struct PanelLook {
  float cut = 0, edge = 0;
  Colour edgeColour, top, bottom;
  Shade shade = Shade::Even;
  float shadow = 0;  // opacity
};

Colour Hex(const char* text) {
  return Colour::FromHex(text);
}

// A style without a row makes `at` throw, so a new PanelStyle needs a row here. The table is built
// on first use and shared by all panels.
const PanelLook& LookOf(PanelStyle style) {
  using enum PanelStyle;
  // Where a row has an edge of 0, this edge colour is seen only if the panel sets an edge width of
  // its own.
  static const Colour white = colours::white;
  // clang-format off
  static const std::map<PanelStyle, PanelLook> looks{
      //        cut  edge  edge colour     top               bottom            shade          shadow
      {Plain,  {0,   0,    white,          white,            white,            Shade::Even,   0}},
      {Panel,  {18,  1.5f, Hex("#B88F4A"), Hex("#2A3147F8"), Hex("#191D2BF8"), Shade::Even,   0.53f}},
      {Small,  {12,  1.5f, Hex("#B88F4A"), Hex("#262F46F2"), Hex("#171D2CF2"), Shade::Even,   0.53f}},
      {Chip,   {6,   1.5f, Hex("#8A6E42"), Hex("#171D2C"),   Hex("#131927"),   Shade::Even,   0}},
      {Button, {12,  2,    Hex("#F0C469"), Hex("#3A4666"),   Hex("#28324C"),   Shade::Even,   0.35f}},
      {Main,   {14,  3,    Hex("#FFE29A"), Hex("#F5A834"),   Hex("#E58E1E"),   Shade::Bands,  0.35f}},
      {Danger, {12,  2,    Hex("#E88A78"), Hex("#9A3A34"),   Hex("#7A2A28"),   Shade::Even,   0.35f}},
      {Chosen, {12,  2,    Hex("#F0C469"), Hex("#4A5A86"),   Hex("#2C3856"),   Shade::Even,   0.35f}},
      {Skill,  {14,  2,    Hex("#F0C469"), Hex("#3A4666"),   Hex("#1C2438"),   Shade::Even,   0.35f}},
      {Empty,  {10,  1.5f, Hex("#333D55"), Hex("#131927"),   Hex("#131927"),   Shade::Even,   0}},
      {Badge,  {6,   0,    white,          Hex("#E2412B"),   Hex("#E2412B"),   Shade::Even,   0}},
      {Tool,   {12,  1.5f, Hex("#B88F4A"), Hex("#2D3345"),   Hex("#212434"),   Shade::Even,   0.35f}},
      {Row,    {10,  1.5f, Hex("#333D55"), Hex("#222A3D"),   Hex("#1B2232"),   Shade::Even,   0}},
      {Recess, {10,  1.5f, Hex("#333D55"), Hex("#1A2133"),   Hex("#151B29"),   Shade::Even,   0}},
      {Tag,    {6,   0,    white,          Hex("#F5A834"),   Hex("#E58E1E"),   Shade::Even,   0}},
      {Price,  {7,   0,    white,          Hex("#3A1F0A"),   Hex("#2A1606"),   Shade::Even,   0}},
      {Thing,  {18,  2,    Hex("#7C88A3"), Hex("#30384C"),   Hex("#1B1F2A"),   Shade::Fading, 0.53f}},
  };
  // clang-format on
  return looks.at(style);
}

// Paint uses just the edge, its colour and the top colour of these; the cut, shade and shadow stay
// those of the style.
const PanelLook& DisabledLook(PanelStyle style) {
  static const PanelLook look{.edge = 2, .edgeColour = Hex("#4A546E"), .top = Hex("#222A3C")};
  static const PanelLook badge{.top = Hex("#6B2F33")};  // stands out from the button it is on
  return style == PanelStyle::Badge ? badge : look;
}

// Fills the upper part of a panel, which is only cut at the top.
void FillUpperPart(Painter& painter, const Rect& panel, float fraction, float cut, Colour top, Colour bottom) {
  // Elements count upwards, so the part hangs from MaxY. With a fraction of 0.36, a panel from 0
  // to 100 is filled from 64 to 100.
  const float height = panel.height * fraction;
  const Rect part{panel.x, panel.MaxY() - height, panel.width, height};
  const auto cutCorners = CutCorners(part, cut);
  // Points 2 to 5 are the cut corners at the top. Square corners replace the four lower points, so
  // that the part joins the fill below it in a straight line.
  const Vector2 outline[] = {part.Min(),    cutCorners[2], cutCorners[3],
                             cutCorners[4], cutCorners[5], {part.MaxX(), part.y}};
  painter.Fill(outline, top, bottom);
}

}  // namespace

void Panel::Describe(Description<Panel>& d) {
  d.Inherit<Element>();
  FIELDS(style, cut, edge, edgeColour, top, bottom);
}

std::array<Vector2, 8> CutCorners(const Rect& r, float cut) {
  // Cuts of more than half the shorter side would cross. In a rectangle of 40 by 20, a cut of 18
  // becomes 10, and the points on the left side meet.
  cut = std::min(cut, std::min(r.width, r.height) / 2);
  return {Vector2{r.x + cut, r.y},    {r.x, r.y + cut},           {r.x, r.MaxY() - cut}, {r.x + cut, r.MaxY()},
          {r.MaxX() - cut, r.MaxY()}, {r.MaxX(), r.MaxY() - cut}, {r.MaxX(), r.y + cut}, {r.MaxX() - cut, r.y}};
}

void Panel::Paint(Painter& painter) const {
  static const Colour shadowColour = Hex("#050812");
  // A copy, because the changes below must not reach the shared table.
  PanelLook look = LookOf(style);
  // 0 is a valid cut or edge, so negative means not set. For colours, an alpha of 0 means not set,
  // so a panel can't override its style with full transparency.
  if (cut >= 0) look.cut = cut;
  if (edge >= 0) look.edge = edge;
  if (edgeColour.a > 0) look.edgeColour = edgeColour;
  // A top colour alone makes the panel flat. The bottom has to come second, or this line would
  // overwrite it.
  if (top.a > 0) look.top = look.bottom = top;
  if (bottom.a > 0) look.bottom = bottom;
  // Comes after the overrides, so that they don't show on a greyed out panel. The border can only
  // get thinner: 3 becomes 2, but 1.5 stays.
  if (IsGreyedOut()) {
    const PanelLook& disabled = DisabledLook(style);
    look.edge = std::min(look.edge, disabled.edge);
    look.edgeColour = disabled.edgeColour;
    look.top = look.bottom = disabled.top;
  }

  const Rect& rect = Local();
  if (look.shadow > 0) {
    constexpr float shadowOffset = 5, shadowSoftness = 20;
    const Rect below{rect.x, rect.y - shadowOffset, rect.width, rect.height};
    // The shadow takes on just the opacity of the tint, so it fades along with the panel: 0.35 at
    // half opacity is 0.175.
    painter.Fill(CutCorners(below, look.cut), shadowColour.WithAlpha(look.shadow * colour.a), shadowSoftness);
  }
  const auto cutCorners = CutCorners(rect, look.cut);
  const Vector2 corners[] = {rect.Min(), {rect.x, rect.MaxY()}, rect.Max(), {rect.MaxX(), rect.y}};
  // Only a view of one of the two arrays above, which have to live until the border is drawn.
  const std::span<const Vector2> outline = look.cut > 0 ? std::span<const Vector2>(cutCorners) : corners;

  const Colour upper = look.top * colour, lower = look.bottom * colour;
  switch (look.shade) {
    case Shade::Even:
      painter.Fill(outline, upper, lower);
      break;
    case Shade::Bands:
      painter.Fill(outline, lower);
      FillUpperPart(painter, rect, 0.5f, look.cut, upper, upper);
      break;
    case Shade::Fading:
      painter.Fill(outline, lower);
      // The gradient ends in the colour already painted below it, so no seam is visible.
      FillUpperPart(painter, rect, 0.36f, look.cut, upper, lower);
      break;
  }

  if (look.edge > 0) painter.Frame(outline, look.edge, look.edgeColour * colour);
}

}  // namespace engine
