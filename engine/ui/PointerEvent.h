#pragma once
#include "engine/scene/Object.h"

namespace engine {

// The state of the pointer. Lengths are in screen pixels.
struct PointerEvent {
  Vector2 position, pressPosition;
  Vector2 delta;    // since the last event
  float wheel = 0;  // notches; positive is away from the player
  bool dragging = false;
  Ref<Object> under;  // object of the topmost element under the pointer
};

// To receive pointer events, derive a component from these. An event goes to the topmost element under the pointer, or
// to its nearest ancestor that handles this kind of event.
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
  virtual void OnPossibleDrag(const PointerEvent&) {}  // called together with the press
  virtual void OnBeginDrag(const PointerEvent&) {}     // the pointer has moved far enough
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
