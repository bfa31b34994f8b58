#pragma once
#include "engine/ui/Label.h"

namespace tutorial {

// A hand that points at a control, and the key that presses it. It stands below the control, or above where the screen
// ends.
class FingerView : public engine::Component {
 public:
  static void Describe(engine::Description<FingerView>& d);
  void PointAt(const engine::Object& control, const engine::Element& screen);

 private:
  engine::Ref<engine::Element> hand;  // turns about its tip
  engine::Ref<engine::Element> key;
  engine::Ref<engine::Label> letter;
};

}  // namespace tutorial
