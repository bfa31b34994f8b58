#pragma once

namespace ui {

// Detects the second tap of a double tap, and any that follow as quickly, so that they can be ignored. Needed for
// buttons that do something else once they have been pressed.
class DoubleTap {
 public:
  bool IsSecond();  // call this once for each tap
  void Begin();     // counts the tap that brought up the button as the first one

 private:
  double lastTap = -1;
};

}  // namespace ui
