#include "engine/ui/Icon.h"

#include "engine/core/Log.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sheet.h"

namespace engine {

void Icon::Describe(Description<Icon>& d) {
  d.Inherit<Element>();
  FIELDS(icon, margin);
  d.Field("grey", &Icon::isGrey);
}

void Icon::Paint(Painter& painter) const {
  if (icon.empty()) return;
  if (known != icon) {
    known = icon;
    number = Sheet::Shared().FindIcon(icon);
    if (!number) WriteLog(LogKind::Error, fmt::format("{}: there is no icon \"{}\"", Owner().Path(), icon));
  }
  if (!number) return;
  const Rect& area = Local();
  const float size = std::min(area.width, area.height) - 2 * margin;
  const Rect place{area.Centre().x - size / 2, area.Centre().y - size / 2, size, size};
  Picture picture = Sheet::Shared().Icon(*number, size / painter.PixelHere());
  constexpr float off = 0.4f, toGreyTexels = 2;
  if (isGrey || Off()) picture.area.x += toGreyTexels;
  painter.Draw(picture, place, Off() ? colour.WithAlpha(colour.a * off) : colour);
}

void Cover::Describe(Description<Cover>& d) {
  d.Inherit<Element>();
  FIELDS(cut, share);
}

void Cover::Paint(Painter& painter) const {
  if (share <= 0) return;
  const Rect& place = Local();
  if (share >= 1) return painter.Fill(CutCorners(place, cut), colour);

  // Returns the point where a ray from the centre leaves the outline, moved outwards by a border that smooths the edge.
  const Vector2 middle = place.Centre(), half = place.Size() / 2;
  const auto edgeAt = [&](float turn, float border) {
    const float angle = turn * 360 * degreesToRadians, x = std::sin(angle), y = std::cos(angle);
    const float ax = std::max(std::abs(x), 1e-4f), ay = std::max(std::abs(y), 1e-4f);
    const float reach = std::min({half.x / ax, half.y / ay, (half.x + half.y - cut) / (ax + ay)});
    return middle + Vector2{x, y} * (reach + border);
  };
  const uint32_t dark = Painter::Premultiplied(colour);
  const float border = painter.PixelHere() / 2, step = share / std::ceil(share * 64);
  for (float turn = 0; turn < share - step / 2; turn += step) {
    const PaintVertex a{edgeAt(turn, -border), {-1, -1}, dark}, b{edgeAt(turn + step, -border), {-1, -1}, dark};
    const PaintVertex c{edgeAt(turn, border), {-1, -1}, 0}, d{edgeAt(turn + step, border), {-1, -1}, 0};
    const PaintVertex corners[] = {{middle, {-1, -1}, dark}, a, b, a, c, d, a, d, b};
    painter.Triangles(corners);
  }
}

}  // namespace engine
