#include "game/ui/controls/Swipe.h"

#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"

namespace ui {

void Swipe::Describe(engine::Description<Swipe>& d) {
  FIELDS(onLeft, onRight);
}

void Swipe::OnDrag(const engine::PointerEvent& event) {
  constexpr float minDistance = 40;  // canvas units
  const float distance = (event.position.x - event.pressPosition.x) * engine::Canvas::UnitsPerPixel();
  if (isDone || std::abs(distance) < minDistance) return;
  isDone = true;
  const engine::Action& action = distance < 0 ? onLeft : onRight;
  action.Run();
}

}  // namespace ui
