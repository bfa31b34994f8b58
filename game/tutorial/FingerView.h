#pragma once
#include "engine/input/Input.h"
#include "engine/ui/Label.h"

namespace tutorial {

enum class Hand;

// A hand pointing at a control, with the key that presses it.
class FingerView : public engine::Component {
 public:
  static void Describe(engine::Description<FingerView>& d);
  void PointAt(const engine::Object& control, Hand from, engine::Key pressedBy, const engine::Element& screen);

 private:
  engine::Ref<engine::Element> hand;  // rotates around its fingertip
  engine::Ref<engine::Element> key;
  engine::Ref<engine::Label> letter;
};

}  // namespace tutorial
