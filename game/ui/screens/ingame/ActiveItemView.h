#pragma once

namespace ui {

// The button of the potion.
class ActiveItemView {
 public:
  static constexpr float cooldown = 10;  // seconds

  float TimeLeft() const;  // until the next one; 0 or less when it is ready
  bool CanPress() const;
  void Press();
};

}  // namespace ui
