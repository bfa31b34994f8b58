#pragma once
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Surprise.h"

namespace engine {

// Sends the player's pointer input to the components that handle it (see PointerEvent.h). These may be on the object
// under the pointer or on one above it in the hierarchy. The nearest one receives the event.
//
// So a press can concern several objects. For example, in a list of buttons, the button handles presses and clicks, and
// the list handles drags:
// - When the player presses the button, it is highlighted.
// - If the player releases it there, it is clicked.
// - If the player moves the pointer instead, the press becomes a drag, and only the list is still concerned. The button
//   is released without a click.
//
// A card that handles both clicks and drags is different: it stays pressed during the drag. At the end, it is also
// clicked, if the pointer is still on it.
class PointerInput {
 public:
  // The latest state of the pointer.
  const PointerEvent& State() const { return pointer; }

  bool Read();  // call this first in every frame. Returns false if the player did nothing

  // Then call this with the object under the pointer, which may be null. Can be left out if the player did nothing.
  void Send(Ref<Object> under);

  // Whether the player can't have noticed yet what is under the pointer: see Surprise.h.
  bool IsSurprised() const { return surprise.IsFresh(); }
  void MarkAsNew(const Object& object);

 private:
  void FindSurprise();
  void Hover();
  void Press();
  void Drag();
  void BeginDrag();
  void Release();

  PointerEvent pointer;
  bool hasMoved = false;
  Ref<Object> hovered;
  Ref<Object> clickable;  // the object under the pointer that would be clicked
  Surprise surprise;      // begins when `clickable` has come to the pointer, rather than the pointer to it

  // The objects that the current press concerns. Each may be null.
  Ref<Object> pressTarget;  // has received OnPointerDown, so it needs an OnPointerUp
  Ref<Object> clickTarget;
  Ref<Object> dragTarget;
};

// Calls the nearest click handlers at or above the object, as if the player had clicked it.
void Click(Object& object, const PointerEvent& event = {});

}  // namespace engine
