#pragma once

namespace ui {

// For buttons that do something else as soon as they were pressed: the second of two quick taps is not meant for that.
class DoubleTap {
 public:
  bool IsSecond();
  void Begin();  // with a tap elsewhere, which has brought the button here

 private:
  double last = -1;
};

}  // namespace ui
