#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Object.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// Players double-click, and press keys twice. But the first press may have opened a window, or put another button under
// the pointer. The second press must not do anything there that the player couldn't see coming.
//
// So quick presses are a series, if they hit the same place or element, or use the same key. Only the object that the
// first press has hit can react to the others. Buttons choose how they do that: see `Button::Repeats`.
//
// There is one exception: if the player goes on pressing a key for longer than a double press, the button that has
// appeared reacts as well. For example, players who hammer on Enter craft one piece after the other. Clicks have no
// such exception, because they could also hit something that closes the new window.
class PressSeries {
 public:
  // Call this for each press of a key or of the mouse button, which is `Key::None`. `hit` is null if there is nothing,
  // or only a window that is still appearing. Returns whether `hit` may react.
  bool Add(Key key, Vector2 position, const Ref<Object>& hit);

  PressOrder Order() const;  // of the latest press

  // Call this if a disabled button was pressed. Then the next press is the first that counts.
  void StartAgain() { startTime = never; }

 private:
  static constexpr double never = -1;

  Ref<Object> first;         // hit by the first press
  double startTime = never;  // in real seconds, like all times here

  Ref<Object> latest;         // the last object that was hit
  double latestTime = never;  // when it was first hit

  // The latest press
  Key lastKey = Key::None;
  Vector2 lastPosition;
  double lastTime = never;
};

}  // namespace engine
