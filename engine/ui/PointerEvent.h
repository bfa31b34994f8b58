#pragma once
#include "engine/scene/Object.h"

namespace engine {

// Where the pointer is and what it does. Lengths are pixels of the screen.
struct PointerEvent {
  Vector2 position, pressPosition;
  Vector2 delta;    // since the last event
  float wheel = 0;  // notches, away from the player is up
  bool dragging = false;
  Ref<Object> under;    // the topmost element's object
  Ref<Object> pressed;  // what took the press
};

// A component hears of the pointer by deriving from these. An event goes to the topmost element under the pointer, or
// to the nearest object above it that handles this kind.
struct HoverHandler {
  virtual void OnPointerEnter(const PointerEvent&) {}
  virtual void OnPointerExit(const PointerEvent&) {}

 protected:
  ~HoverHandler() = default;
};

struct PressHandler {
  virtual void OnPointerDown(const PointerEvent&) {}
  virtual void OnPointerUp(const PointerEvent&) {}

 protected:
  ~PressHandler() = default;
};

struct ClickHandler {
  virtual void OnPointerClick(const PointerEvent&) = 0;

 protected:
  ~ClickHandler() = default;
};

struct DragHandler {
  virtual void OnPossibleDrag(const PointerEvent&) {}  // with the press
  virtual void OnBeginDrag(const PointerEvent&) {}     // the pointer has left the spot
  virtual void OnDrag(const PointerEvent&) {}
  virtual void OnEndDrag(const PointerEvent&) {}

 protected:
  ~DragHandler() = default;
};

struct WheelHandler {
  virtual void OnWheel(const PointerEvent&) = 0;

 protected:
  ~WheelHandler() = default;
};

}  // namespace engine
