#pragma once
#include "engine/core/Time.h"

namespace engine {

// Players press quickly, and often twice. By the second press, the first one may have opened a window or put another
// button under the pointer, which they can't have noticed yet. So this is the rule for everything that can be pressed:
//
//   A button that has appeared or moved under the pointer within the last 0.4 s doesn't react yet, and neither do keys
//   in a window that has only just appeared. Everything else reacts to each press.
//
// `PointerInput` has a surprise for the button under the pointer, and each `Popup` has one for its keys. If a button
// stays where it is, but now does something else, call `Interface::MarkAsNew`: for the player, it has just appeared.
class Surprise {
 public:
  void Begin() { start = Time::RealNow(); }
  void End() { start = never; }
  bool IsFresh() const { return Time::RealNow() < start + reactionTime; }

 private:
  static constexpr double never = -1, reactionTime = 0.4;  // seconds
  double start = never;
};

}  // namespace engine
