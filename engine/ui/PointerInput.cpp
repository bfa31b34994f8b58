/*
 * Turns the pointer's state into calls to handler components. Read takes in the new state; Send
 * then looks for the nearest handler upwards from the object under the pointer, separately for
 * each kind of event. A press picks its targets once, and they stay the same wherever the pointer
 * goes, until a drag narrows them down or the release clears them. Handlers may destroy objects,
 * including their own, so targets are held as Ref and checked before each call.
 */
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

// Calls each handler of this type on the object. An exception is logged and the next handler still
// gets its turn, so one failure doesn't stop the rest of the input.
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

// The order matters. Press needs the clickable object and the surprise from FindSurprise, and a
// movement in the frame of the release still has to reach the drag before it ends.
void PointerInput::Send(Ref<Object> under) {
  pointer.under = std::move(under);
  FindSurprise();
  Hover();
  if (Input::PointerWentDown()) Press();
  if (hasMoved) Drag();
  if (Input::PointerReleased()) Release();
  if (pointer.wheel != 0) Notify(HandlerAbove<WheelHandler>(pointer.under.Get()), &WheelHandler::OnWheel, pointer);
}

void PointerInput::FindSurprise() {
  const Ref<Object> now = HandlerAbove<ClickHandler>(pointer.under.Get());
  // While the object stays the same, a surprise that has begun simply runs on.
  if (std::exchange(clickable, now) == now) return;
  const Vector2 lastPosition = pointer.position - pointer.delta;
  const Ref<Object> atLastPosition = Interface::Current().ObjectAt(lastPosition);
  // If the object is now also where the pointer was before, the pointer didn't have to move to hit
  // it, so the object came to the pointer. That includes a pointer at rest.
  const bool hasComeToPointer = HandlerAbove<ClickHandler>(atLastPosition.Get()) == now;
  if (hasComeToPointer)
    surprise.Begin();
  else
    surprise.End();
}

// For new contents on an object that was already under the pointer, which FindSurprise wouldn't
// notice.
void PointerInput::MarkAsNew(const Object& object) {
  if (clickable && clickable->IsWithin(object)) surprise.Begin();
}

void PointerInput::Hover() {
  const Ref<Object> now = HandlerAbove<HoverHandler>(pointer.under.Get());
  if (now == hovered) return;
  // An exit handler may destroy the newly hovered object; its Ref is then empty and no enter is
  // sent.
  const Ref<Object> before = std::exchange(hovered, now);
  Notify(before, &HoverHandler::OnPointerExit, pointer);
  Notify(hovered, &HoverHandler::OnPointerEnter, pointer);
}

void PointerInput::Press() {
  pointer.pressPosition = pointer.position;
  pointer.dragging = false;
  pressTarget = HandlerAbove<PressHandler>(pointer.under.Get());
  dragTarget = HandlerAbove<DragHandler>(pointer.under.Get());
  const bool isInterface = clickable && clickable->Get<Element>();  // and not a thing in the dungeon
  const bool isIgnored = isInterface && IsSurprised();
  // Something that has just appeared still receives the press and a drag, but no click.
  clickTarget = isIgnored ? Ref<Object>() : clickable;

  Notify(pressTarget, &PressHandler::OnPointerDown, pointer);
  Notify(dragTarget, &DragHandler::OnPossibleDrag, pointer);
}

void PointerInput::Drag() {
  if (!dragTarget) return;
  if (!pointer.dragging) {
    // Positions are in pixels, the threshold in canvas units. At 0.5 units per pixel, a drag
    // begins after 16 pixels.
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
  // Targets are emptied before their handlers run, so that none is notified twice of the same
  // release.
  Notify(std::exchange(pressTarget, {}), &PressHandler::OnPointerUp, pointer);

  const Ref<Object> clicked = std::exchange(clickTarget, {});
  const bool isStillOnIt = clicked == HandlerAbove<ClickHandler>(pointer.under.Get());
  if (isStillOnIt) Notify(clicked, &ClickHandler::OnPointerClick, pointer);

  const Ref<Object> dragged = std::exchange(dragTarget, {});
  // `dragging` is still set during the click above, so a click handler can tell that a drag came
  // before it.
  if (pointer.dragging) Notify(dragged, &DragHandler::OnEndDrag, pointer);
  pointer.dragging = false;
}

// Bypasses the press and the check for surprise.
void Click(Object& object, const PointerEvent& event) {
  Notify(HandlerAbove<ClickHandler>(&object), &ClickHandler::OnPointerClick, event);
}

}  // namespace engine
