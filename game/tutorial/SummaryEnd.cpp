/*
 * Decides whether a summary is over from the time passed in and the current input, and stores
 * nothing between calls.
 */
#include "game/tutorial/SummaryEnd.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "engine/input/Input.h"

namespace tutorial {

// Escape counts when released, all other keys when pressed.
static bool IsAnythingPressed() {
  using engine::Input;
  using engine::Key;
  return Input::PointerWentDown() || std::ranges::any_of(engine::Members<Key>(), [](const auto& key) {
           return key.value == Key::Escape ? Input::Released(key.value) : Input::WentDown(key.value);
         });
}

bool IsSummaryOver(float time) {
  constexpr float earliest = 0.4f, latest = 5;
  // At 0.3 seconds, a press is ignored; at 5, none is needed.
  return time >= latest || (time >= earliest && IsAnythingPressed());
}

}  // namespace tutorial
