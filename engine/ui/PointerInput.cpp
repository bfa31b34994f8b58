#include "engine/ui/PointerInput.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"

namespace engine {

namespace {

constexpr float dragThreshold = 8;  // canvas units

// The nearest object at or above this one that has such a handler.
template <class Handler>
Ref<Object> HandlerAbove(Object* object) {
  for (; object; object = object->Parent()) {
    if (object->Get<Handler>()) return *object;
  }
  return {};
}

template <class Handler>
void Notify(const Ref<Object>& object, void (Handler::*method)(const PointerEvent&), const PointerEvent& event) {
  if (!object) return;
  for (Handler* handler : object->All<Handler>()) {
    if (!object) return;  // destroyed by an earlier handler
    try {
      (handler->*method)(event);
    } catch (...) {
      WriteException(std::current_exception(), object ? object->Path() : "A destroyed element");
    }
  }
}

}  // namespace

bool PointerInput::Read() {
  const Vector2 position = Input::Pointer();
  pointer.delta = position - pointer.position;
  pointer.position = position;
  pointer.wheel = Input::Wheel();
  hasMoved = pointer.delta != Vector2{};
  return hasMoved || Input::PointerWentDown() || Input::PointerReleased() || pointer.wheel != 0;
}

void PointerInput::Send(Ref<Object> under) {
  pointer.under = std::move(under);
  Hover();
  if (Input::PointerWentDown()) Press();
  if (hasMoved) Drag();
  if (Input::PointerReleased()) Release();
  if (pointer.wheel != 0) Notify(HandlerAbove<WheelHandler>(pointer.under.Get()), &WheelHandler::OnWheel, pointer);
}

void PointerInput::Hover() {
  const Ref<Object> now = HandlerAbove<HoverHandler>(pointer.under.Get());
  if (now == hovered) return;
  const Ref<Object> before = std::exchange(hovered, now);
  Notify(before, &HoverHandler::OnPointerExit, pointer);
  Notify(hovered, &HoverHandler::OnPointerEnter, pointer);
}

void PointerInput::Press() {
  pointer.pressPosition = pointer.position;
  pointer.dragging = false;
  pressTarget = HandlerAbove<PressHandler>(pointer.under.Get());
  clickTarget = HandlerAbove<ClickHandler>(pointer.under.Get());
  dragTarget = HandlerAbove<DragHandler>(pointer.under.Get());

  PressSeries& presses = Interface::Current().presses;
  if (!presses.Add(Key::None, pointer.position, PressedThing())) clickTarget = {};
  pointer.order = presses.Order();

  Notify(pressTarget, &PressHandler::OnPointerDown, pointer);
  Notify(dragTarget, &DragHandler::OnPossibleDrag, pointer);
}

Ref<Object> PointerInput::PressedThing() const {
  if (!clickTarget) return pointer.under;
  Object* part = clickTarget->Get<ClickHandler>()->PartUnderPointer(pointer);
  return part ? part : clickTarget.Get();
}

void PointerInput::Drag() {
  if (!dragTarget) return;
  if (!pointer.dragging) {
    const float distance = Distance(pointer.position, pointer.pressPosition) * Canvas::UnitsPerPixel();
    if (distance < dragThreshold) return;
    BeginDrag();
  }
  Notify(dragTarget, &DragHandler::OnDrag, pointer);
}

void PointerInput::BeginDrag() {
  pointer.dragging = true;
  // From now on, the press only concerns the object that is dragged.
  if (pressTarget != dragTarget) Notify(std::exchange(pressTarget, {}), &PressHandler::OnPointerUp, pointer);
  if (clickTarget != dragTarget) clickTarget = {};
  Notify(dragTarget, &DragHandler::OnBeginDrag, pointer);
}

void PointerInput::Release() {
  Notify(std::exchange(pressTarget, {}), &PressHandler::OnPointerUp, pointer);

  const Ref<Object> clicked = std::exchange(clickTarget, {});
  const bool isStillOnIt = clicked == HandlerAbove<ClickHandler>(pointer.under.Get());
  if (isStillOnIt) Notify(clicked, &ClickHandler::OnPointerClick, pointer);

  const Ref<Object> dragged = std::exchange(dragTarget, {});
  if (pointer.dragging) Notify(dragged, &DragHandler::OnEndDrag, pointer);
  pointer.dragging = false;
}

void Click(Object& object, const PointerEvent& event) {
  Notify(HandlerAbove<ClickHandler>(&object), &ClickHandler::OnPointerClick, event);
}

}  // namespace engine
