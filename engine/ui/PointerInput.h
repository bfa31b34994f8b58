#pragma once
#include "engine/ui/PointerEvent.h"

namespace engine {

// Sends the player's pointer input to the object under the pointer. PointerEvent.h lists the handlers for it: the
// nearest object at or above that one which has a handler receives the event.
//
// So a press can concern several objects. For example, in a list of buttons, the button handles presses and clicks, and
// the list handles drags:
// - When the player presses the button, it is highlighted.
// - If the player releases it there, it is clicked.
// - If the player moves the pointer instead, the press becomes a drag, and only the list is still concerned. The button
//   is released without a click.
//
// But if one object handles both, such as a card that can be clicked and dragged, it stays pressed during the drag. It
// is also clicked at the end, if the pointer is still on it.
class PointerInput {
 public:
  // The latest state of the pointer.
  const PointerEvent& State() const { return pointer; }

  // Call both in each frame. Between them, find out what is under the pointer now.
  bool Read();                   // returns false if the player did nothing
  void Send(Ref<Object> under);  // the object under the pointer; may be null

 private:
  void Hover();
  void Press();
  void Drag();
  void BeginDrag();
  void Release();

  PointerEvent pointer;
  bool hasMoved = false;
  Ref<Object> hovered;

  // The objects that the current press concerns. Each may be null.
  Ref<Object> pressTarget;  // has received OnPointerDown, so it needs an OnPointerUp
  Ref<Object> clickTarget;
  Ref<Object> dragTarget;
};

// Calls the nearest click handlers at or above the object, as if the player had clicked it.
void Click(Object& object);

}  // namespace engine
