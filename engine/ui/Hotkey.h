#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Object.h"

namespace engine {

// A key that presses the button on the same object, provided that the pointer could press it, too. It is ignored while
// the player types text, and in a window that has only just appeared: see Surprise.h.
class Hotkey : public Component {
 public:
  static void Describe(Description<Hotkey>& d);
  Key GetKey() const { return Enabled() ? key : Key::None; }
  void SetKey(Key value) { key = value; }
  void OnUpdate() override;

 private:
  Key key = Key::None;
};

}  // namespace engine
