/*
 * Darkens an area around a hole and frames the hole. Surround stores the hole and lays the sides
 * around it. Paint reads both back, so a control that moves needs another call of Surround.
 */
#include "game/tutorial/Darkness.h"

#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"

namespace tutorial {

using engine::Rect;
using engine::Vector2;

void Darkness::Describe(engine::Description<Darkness>& d) {
  d.Inherit<Element>();
  FIELDS(sides);
}

void Darkness::Surround(const Rect& control) {
  hole = control;
  const Rect& all = Local();
  // Left and right span the full height, and the others only the hole's width, so that no sides
  // overlap. In an area from x = 0 to 100, a hole from 40 to 50 leaves 40 on the left and 50 on
  // the right.
  const Rect dark[] = {{all.x, all.y, hole.x - all.x, all.height},
                       {hole.MaxX(), all.y, all.MaxX() - hole.MaxX(), all.height},
                       {hole.x, all.y, hole.width, hole.y - all.y},
                       {hole.x, hole.MaxY(), hole.width, all.MaxY() - hole.MaxY()}};
  for (size_t i = 0; i < sides.size(); ++i) {
    sides[i]->SetPosition(dark[i].Centre());
    sides[i]->SetSize(dark[i].Size());
  }
}

// The hole has cut corners, like the buttons.
void Darkness::Paint(engine::Painter& painter) const {
  static const engine::Colour frameColour = engine::Colour::FromHex("#FFF1CC");
  constexpr float cut = 12, gap = 4, width = 3;
  const uint32_t dark = engine::Painter::Premultiplied(colour);
  const auto triangle = [&](Vector2 a, Vector2 b, Vector2 c) {
    const engine::PaintVertex corners[] = {
        {.position = a, .colour = dark}, {.position = b, .colour = dark}, {.position = c, .colour = dark}};
    painter.Triangles(corners);
  };
  for (const auto& side : sides) {
    const Rect part = side->LocalIn(*this);
    triangle(part.Min(), {part.x, part.MaxY()}, part.Max());
    triangle(part.Min(), {part.MaxX(), part.y}, part.Max());
  }
  if (hole.width <= 0) return;

  const auto outline = engine::CutCorners(hole, cut);  // two points for each corner
  const Vector2 corners[] = {hole.Min(), {hole.x, hole.MaxY()}, hole.Max(), {hole.MaxX(), hole.y}};
  // Darkens the hole's corners. `corners` must keep the order of `outline`, where points 2 * i and
  // 2 * i + 1 belong to corner i.
  for (size_t i = 0; i < 4; ++i) triangle(corners[i], outline[2 * i], outline[2 * i + 1]);
  // 4 + 3 = 7 on each side, so a hole 100 wide is framed at 114.
  constexpr float outwards = gap + width;
  const Rect around{hole.x - outwards, hole.y - outwards, hole.width + 2 * outwards, hole.height + 2 * outwards};
  painter.Frame(engine::CutCorners(around, cut + gap), width, frameColour);
}

}  // namespace tutorial
