#include "engine/ui/Canvas.h"

#include "engine/core/PerWorld.h"
#include "engine/render/device/Screen.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {
PerWorld<std::vector<Canvas*>> shown;
}

void Canvas::Describe(Description<Canvas>& d) {
  FIELDS(order);
}

bool Canvas::IsOutermost() const {
  return !Owner().Parent() || !Owner().Parent()->GetAbove<Canvas>();
}

Rect Canvas::Area() const {
  const Vector2 pixels = Screen::Size();
  const Vector3 middle{pixels.x / 2, pixels.y / 2, 0};
  const float scale = 1 / Unit();
  if (!(Owner().LocalPosition() == middle)) Owner().SetLocalPosition(middle);
  if (Owner().LocalScale().x != scale) Owner().SetScale(scale);
  const Vector2 whole = pixels / scale;
  return {-whole.x / 2, -whole.y / 2, whole.x, whole.y};
}

void Canvas::Apply(Sight& sight) const {
  sight.hidden = !Enabled();
  sight.order = order;
}

void Canvas::OnEnable() {
  shown->push_back(this);
}

void Canvas::OnDisable() {
  std::erase(*shown, this);
}

float Canvas::Unit() {
  return Screen::Unit();
}

const std::vector<Canvas*>& Canvas::Shown() {
  return *shown;
}

}  // namespace engine
