#include "game/tutorial/Covering.h"

#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"

namespace tutorial {

using engine::Object;
using engine::Ref;
using engine::Vector2;

// Returns the objects that take presses at a point of the screen, topmost first. Null stands for a popup that is just
// appearing or disappearing.
static std::vector<Ref<Object>> ObjectsAt(Vector2 point, const Object& overlay) {
  std::vector<Ref<Object>> objects = engine::Interface::Current().HitTest(point);
  std::erase_if(objects, [&](const Ref<Object>& each) { return each && each->IsWithin(overlay); });
  return objects;
}

bool IsCovered(const Object& control, const Object& overlay) {
  const auto corners = control.Need<engine::Element>().Corners();
  const engine::Vector3 centre = (corners[0] + corners[2]) / 2;
  const std::vector<Ref<Object>> objects = ObjectsAt({centre.x, centre.y}, overlay);
  const bool isOnTop = !objects.empty() && objects.front() && objects.front()->IsWithin(control);
  return !isOnTop;
}

// A window darkens everything behind it, up to the corners of the screen. Without one, there is nothing in a corner.
bool IsWindowOpen(const Object& overlay) {
  constexpr Vector2 corner{0.5f, 0.5f};  // not {0, 0}: rounding leaves the edge uncovered at some window sizes
  return !ObjectsAt(corner, overlay).empty();
}

}  // namespace tutorial
