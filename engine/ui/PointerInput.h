#pragma once
#include "engine/ui/PointerEvent.h"

namespace engine {

// Sends the player's pointer input to the object under the pointer. PointerEvent.h explains which of its components and
// ancestors handle it.
//
// A press can end as a click or become a drag. Each may go to a different object, such as a button in a list that can
// be dragged. So the press remembers both. Once the pointer has moved far enough, it is a drag: the button is released
// and won't be clicked. But if the same object handles both, such as a card that can be clicked and dragged, it stays
// pressed, and is also clicked at the end of the drag if the pointer is still on it.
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

  // Of the current press; null if nothing is pressed, or nothing there handles a click or a drag.
  Ref<Object> clickTarget, dragTarget;
};

// Calls the nearest click handlers at or above the object, as if the player had clicked it.
void Click(Object& object);

}  // namespace engine
