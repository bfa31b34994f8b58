/*
 * Keeps a per-world list of enabled canvases and derives the rectangle of each from the screen
 * size.
 */
#include "engine/ui/Canvas.h"

#include "engine/core/PerWorld.h"
#include "engine/render/device/Screen.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {
PerWorld<std::vector<Canvas*>> enabledCanvases;
}

void Canvas::Describe(Description<Canvas>& d) {
  FIELDS(order);
}

bool Canvas::IsOutermost() const {
  return !Owner().Parent() || !Owner().Parent()->GetInAncestors<Canvas>();
}

Rect Canvas::Area() const {
  const Vector2 pixels = Screen::Size();
  const Vector3 centre{pixels.x / 2, pixels.y / 2, 0};
  // At 0.5 units per pixel, a 2560 by 1440 screen gives a scale of 2 and an area of 1280 by 720
  // that starts at (-640, -360). Position and scale are written just when they differ, since
  // elements ask for the area again and again.
  const float scale = 1 / UnitsPerPixel();
  if (Owner().LocalPosition() != centre) Owner().SetLocalPosition(centre);
  if (Owner().LocalScale().x != scale) Owner().SetScale(scale);
  const Vector2 size = pixels / scale;
  return {-size.x / 2, -size.y / 2, size.x, size.y};
}

void Canvas::Apply(VisualState& visual) const {
  visual.hidden = !Enabled();
  visual.order = order;
}

void Canvas::OnEnable() {
  enabledCanvases->push_back(this);
}

void Canvas::OnDisable() {
  std::erase(*enabledCanvases, this);
}

float Canvas::UnitsPerPixel() {
  return Screen::UnitsPerPixel();
}

const std::vector<Canvas*>& Canvas::AllEnabled() {
  return *enabledCanvases;
}

}  // namespace engine
