#pragma once
#include "engine/scene/Object.h"

namespace engine {

// Quick presses in the same place are a series. PressSeries decides which press is which.
enum class PressOrder {
  First,        // or the only one
  DoubleClick,  // follows so soon that the player may have meant a single press
  Later,        // the player keeps pressing on purpose
};

// The state of the pointer. Lengths are in screen pixels.
struct PointerEvent {
  Vector2 position, pressPosition;
  Vector2 delta;    // since the last event
  float wheel = 0;  // notches; positive is away from the player
  bool dragging = false;
  PressOrder order = PressOrder::First;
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
  // If there are several things to click on the object, the one under the pointer; null if there is none there.
  virtual Object* PartUnderPointer(const PointerEvent&) const { return nullptr; }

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
