#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Object.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// Players double-click, and press keys twice. But the first press may have opened a window, or put another button under
// the pointer. The presses that follow must not do anything there that the player couldn't see coming.
//
// So quick presses are a series, if they hit the same place or object, or use the same key. All of them are meant for
// what the first one has hit:
// - That may react to each of them. Buttons choose how they do that: see `Button::Repeats`.
// - Nothing else reacts: no button that has appeared in the same place, and no window or text field that a press beside
//   it would close.
//
// Players who go on pressing for longer than a double press have seen what has appeared. Then it reacts as well if they
// press a key, or if it is a thing in the dungeon. For example, players who hammer on Enter craft one piece after the
// other, and those who keep clicking smash a barrel behind another one. Clicks on elements have no such exception,
// because they could also hit something that closes the new window.
class PressSeries {
 public:
  // Call this for each press of a key or of the mouse button, which is `Key::None`. `hit` is null if there is nothing,
  // or only a window that is still appearing. Returns whether `hit` may react.
  bool Add(Key key, Vector2 position, const Ref<Object>& hit);

  PressOrder Order() const;  // of the latest press

  // Call this if a disabled button was pressed. Then the next press is the first that counts.
  void StartAgain() { startTime = never; }

  // Call this if a press has moved something else to its own place, such as the next row of a list. Until the player
  // can have read that, presses there belong to the same series, even if they aren't quick.
  void GiveTimeToRead();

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

  double readingEnd = never;  // see GiveTimeToRead
};

}  // namespace engine
