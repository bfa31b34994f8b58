#include "engine/ui/Icon.h"

#include "engine/core/Log.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiAtlas.h"

namespace engine {

void Icon::Describe(Description<Icon>& d) {
  d.Inherit<Element>();
  FIELDS(icon, margin);
  d.AddField("grey", &Icon::isGrey);
}

void Icon::Paint(Painter& painter) const {
  if (icon.empty()) return;
  if (lastIcon != icon) {
    lastIcon = icon;
    number = UiAtlas::Shared().FindIcon(icon);
    if (!number) WriteLog(LogKind::Error, fmt::format("{}: there is no icon \"{}\"", Owner().Path(), icon));
  }
  if (!number) return;
  const Rect& area = Local();
  const float size = std::min(area.width, area.height) - 2 * margin;
  const Rect rect{area.Centre().x - size / 2, area.Centre().y - size / 2, size, size};
  TextureRegion region = UiAtlas::Shared().Icon(*number, size / painter.LocalUnitsPerPixel());
  constexpr float disabledOpacity = 0.4f;
  // Texture coordinates only go up to 1, so the shader takes an x above 2 as a request to draw in greyscale.
  constexpr float greyOffset = 2;
  if (isGrey || IsGreyedOut()) region.area.x += greyOffset;
  painter.Draw(region, rect, IsGreyedOut() ? colour.WithAlpha(colour.a * disabledOpacity) : colour);
}

void RadialOverlay::Describe(Description<RadialOverlay>& d) {
  d.Inherit<Element>();
  FIELDS(cut, fraction);
}

void RadialOverlay::Paint(Painter& painter) const {
  if (fraction <= 0) return;
  const Rect& rect = Local();
  if (fraction >= 1) return painter.Fill(CutCorners(rect, cut), colour);

  const Vector2 middle = rect.Centre(), half = rect.Size() / 2;
  const auto edgeAt = [&](float turn, float outwards, uint32_t tone) {
    const float angle = turn * 360 * degreesToRadians, x = std::sin(angle), y = std::cos(angle);
    const float ax = std::max(std::abs(x), 1e-4f), ay = std::max(std::abs(y), 1e-4f);
    // A ray from the centre ends at a side, at the top or bottom, or at a cut corner, whichever is nearest. On the line
    // along a cut corner, the distances from the centre in x and y always have the same sum.
    const float sumAtCorner = half.x + half.y - cut;
    const float reach = std::min({half.x / ax, half.y / ay, sumAtCorner / (ax + ay)});
    return PaintVertex{.position = middle + Vector2{x, y} * (reach + outwards), .colour = tone};
  };

  // The dark area is a fan of triangles. At its edge, it fades out over one pixel:
  //
  //      c ----- d     clear
  //      a ----- b     dark
  //        \   /
  //        centre
  const uint32_t dark = Painter::Premultiplied(colour), clear = 0;
  const PaintVertex centre{.position = middle, .colour = dark};
  const float halfPixel = painter.LocalUnitsPerPixel() / 2;
  constexpr float stepsPerTurn = 64;
  const float steps = std::ceil(fraction * stepsPerTurn), step = fraction / steps;
  float turn = 0;
  for (float i = 0; i < steps; ++i) {
    const float next = turn + step;
    const PaintVertex a = edgeAt(turn, -halfPixel, dark), b = edgeAt(next, -halfPixel, dark);
    const PaintVertex c = edgeAt(turn, halfPixel, clear), d = edgeAt(next, halfPixel, clear);
    const PaintVertex triangles[] = {centre, a, b, a, c, d, a, d, b};
    painter.Triangles(triangles);
    turn = next;
  }
}

}  // namespace engine
