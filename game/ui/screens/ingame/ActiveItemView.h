#pragma once
#include "engine/scene/Component.h"

namespace ui {

// The button of the potion.
class ActiveItemView : public engine::Component {
 public:
  static constexpr float cooldown = 10;  // seconds

  static void Describe(engine::Description<ActiveItemView>& d);
  float TimeLeft() const;  // until the next one; 0 or less when it is ready
  bool CanPress() const;
  void Press();
  void OnLateUpdate() override;
};

}  // namespace ui
