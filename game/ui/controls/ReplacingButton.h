#pragma once
#include "engine/core/Time.h"

namespace ui {

// For a button that replaces what is on the screen, such as all goods in the shop. After a press, it is gone until
// players have seen the new things. Otherwise, quick clicks would replace those as well, for the same price.
class ReplacingButton {
 public:
  void Press() { lastPress = engine::Time::RealNow(); }
  bool IsVisible() const { return engine::Time::RealNow() >= lastPress + absence; }

 private:
  static constexpr double absence = 1.2;  // seconds
  double lastPress = -absence;
};

}  // namespace ui
