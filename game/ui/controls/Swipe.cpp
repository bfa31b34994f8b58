/*
 * Turns a horizontal drag into one action, or into a click if no action has run. OnPossibleDrag()
 * starts each gesture by remembering the object under the pointer and clearing `isDone`, on which
 * the other two handlers rely.
 */
#include "game/ui/controls/Swipe.h"

#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerInput.h"

namespace ui {

void Swipe::Describe(engine::Description<Swipe>& d) {
  FIELDS(onLeft, onRight);
}

void Swipe::OnPossibleDrag(const engine::PointerEvent& event) {
  pressed = event.under;
  isDone = false;
}

void Swipe::OnDrag(const engine::PointerEvent& event) {
  constexpr float minDistance = 40;  // canvas units
  // Measured from where the press began, so a slow drag adds up.
  const float distance = (event.position.x - event.pressPosition.x) * engine::Canvas::UnitsPerPixel();
  if (isDone || std::abs(distance) < minDistance) return;
  isDone = true;
  const engine::Action& action = distance < 0 ? onLeft : onRight;
  action.Run();
}

void Swipe::OnEndDrag(const engine::PointerEvent& event) {
  const bool isClick = !isDone && pressed && pressed == event.under;
  if (isClick) engine::Click(*pressed, event);
}

}  // namespace ui
