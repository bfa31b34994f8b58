#pragma once
#include "engine/ui/Label.h"

namespace tutorial {

// A hand pointing at a control, with the control's hotkey. It sits below the control, or where it hides less.
class FingerView : public engine::Component {
 public:
  static void Describe(engine::Description<FingerView>& d);
  void PointAt(const engine::Object& control, const engine::Element& screen);

 private:
  engine::Ref<engine::Element> hand;  // rotates around its fingertip
  engine::Ref<engine::Element> key;
  engine::Ref<engine::Label> letter;
};

}  // namespace tutorial
