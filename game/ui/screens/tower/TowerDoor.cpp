/*
 * Draws a floor's door from filled shapes, without a picture for the door itself. Refresh stores
 * the status and sets sign and tint, and Paint later picks the shut, open or bright door from that
 * status. The shapes are layered from back to front, each smaller arch leaving a border of the one
 * before, so the order of the calls matters.
 */
#include "game/ui/screens/tower/TowerDoor.h"

#include "engine/scene/Description.h"

namespace ui {

using engine::Colour;
using engine::Painter;
using engine::Vector2;

namespace {

// An arch on top of `threshold`. `half` is half its width.
void PaintArch(Painter& painter, Vector2 threshold, float half, float height, Colour colour) {
  // Six points make the arch: upright sides up to the shoulder, then slopes to a flat top. With
  // `half` 31 and `height` 74, the sides end at 56.33 and the top reaches 17.36 to each side.
  // `height` must exceed 0.57 times `half`, or the shoulders sink below the threshold.
  const float top = half * 0.56f, shoulder = height - half * 0.57f;
  const Vector2 outline[] = {{-half, 0}, {-half, shoulder}, {-top, height}, {top, height}, {half, shoulder}, {half, 0}};
  Vector2 placed[std::size(outline)];
  for (size_t i = 0; i < std::size(outline); ++i) placed[i] = threshold + outline[i];
  painter.Fill(placed, colour);
}

std::string_view SignOf(FloorStatus status) {
  switch (status) {
    case FloorStatus::Completed:
      return "check";
    case FloorStatus::Unlocked:
      return "";
    case FloorStatus::Locked:
      return "lock";
    case FloorStatus::Current:
      return "battle";
  }
  // Reached only by a value outside the enum. Without a default case, compilers can warn about a
  // status that the switch lacks.
  return "";
}

}  // namespace

void TowerDoor::Describe(engine::Description<TowerDoor>& d) {
  d.Inherit<Element>();
  FIELDS(sign);
}

void TowerDoor::Refresh(FloorStatus newStatus) {
  status = newStatus;
  sign->SetIcon(SignOf(status));
  const float shade = status == FloorStatus::Locked ? 0.55f : 1;
  SetTint({shade, shade, shade});
}

void TowerDoor::Paint(Painter& painter) const {
  // The bright door has a frame of its own, so it skips the common one.
  if (status == FloorStatus::Current) return PaintBright(painter);
  static const Colour frame = Colour::FromHex("#6F7B9A");
  PaintArch(painter, {Local().Centre().x, Local().y}, 37, 87, frame * colour);
  if (status == FloorStatus::Completed)
    PaintOpen(painter);
  else
    PaintShut(painter);
}

void TowerDoor::PaintShut(Painter& painter) const {
  static const Colour planks = Colour::FromHex("#5C4034"), iron = Colour::FromHex("#3A435B");
  const Vector2 threshold{Local().Centre().x, Local().y};
  PaintArch(painter, threshold, 31, 74, planks * colour);
  // The bars cover -9 to -6 and 6 to 9, which is symmetrical about the centre. At 72 high they end
  // just below the top of the arch at 74.
  for (const float x : {-9.0f, 6.0f}) painter.Fill({threshold.x + x, threshold.y, 3, 72}, iron * colour);
  painter.Fill({threshold.x - 31, threshold.y + 36, 62, 6}, iron * colour);
}

void TowerDoor::PaintOpen(Painter& painter) const {
  static const Colour rim = Colour::FromHex("#5C4034"), inside = Colour::FromHex("#141929"),
                      leaf = Colour::FromHex("#7B563F");
  const Vector2 threshold{Local().Centre().x, Local().y};
  PaintArch(painter, threshold, 31, 74, rim);
  PaintArch(painter, threshold, 28, 68, inside);
  // The leaf is 50 high at the left jamb but 43 at its free edge, so it appears to swing inwards.
  const Vector2 ajar[] = {threshold + Vector2{-28, 0}, threshold + Vector2{-28, 50}, threshold + Vector2{-8, 43},
                          threshold + Vector2{-8, 0}};
  painter.Fill(ajar, leaf);
}

void TowerDoor::PaintBright(Painter& painter) const {
  static const Colour glow = Colour::FromHex("#FFB45A90"), rim = Colour::FromHex("#F5DA96"),
                      frame = Colour::FromHex("#DF9F2D"), light = Colour::FromHex("#F5D185"),
                      heart = Colour::FromHex("#F6EDD6");
  const Vector2 threshold{Local().Centre().x, Local().y};
  // The glow comes first, so that it shows only around the door.
  painter.Glow(threshold + Vector2{0, 44}, {104, 58}, glow);
  PaintArch(painter, threshold, 39, 92, rim);
  PaintArch(painter, threshold, 36, 84, frame);
  PaintArch(painter, threshold, 31, 72, light);
  PaintArch(painter, threshold, 20, 47, heart);
}

}  // namespace ui
