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
  constexpr float greyOffset = 2;  // makes the shader draw the texture in greyscale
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

  // Returns the vertex where a ray from the centre leaves the outline, moved outwards to smooth the edge.
  const Vector2 middle = rect.Centre(), half = rect.Size() / 2;
  const auto edgeAt = [&](float turn, float outwards, uint32_t tone) {
    const float angle = turn * 360 * degreesToRadians, x = std::sin(angle), y = std::cos(angle);
    const float ax = std::max(std::abs(x), 1e-4f), ay = std::max(std::abs(y), 1e-4f);
    // The ray ends at the left or right side, at the top or bottom, or at a cut corner, whichever is nearest.
    const float reach = std::min({half.x / ax, half.y / ay, (half.x + half.y - cut) / (ax + ay)});
    return PaintVertex{.position = middle + Vector2{x, y} * (reach + outwards), .colour = tone};
  };
  const uint32_t dark = Painter::Premultiplied(colour), clear = 0;
  const PaintVertex centre{.position = middle, .colour = dark};
  const float border = painter.LocalUnitsPerPixel() / 2, step = fraction / std::ceil(fraction * 64);
  for (float turn = 0; turn < fraction - step / 2; turn += step) {
    const PaintVertex a = edgeAt(turn, -border, dark), b = edgeAt(turn + step, -border, dark);
    const PaintVertex c = edgeAt(turn, border, clear), d = edgeAt(turn + step, border, clear);
    const PaintVertex corners[] = {centre, a, b, a, c, d, a, d, b};
    painter.Triangles(corners);
  }
}

}  // namespace engine
