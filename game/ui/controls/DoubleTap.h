#pragma once
#include <limits>

namespace ui {

// Detects the second tap of a double tap, and any that follow as quickly, so that they can be ignored. Needed for
// buttons that do something else once they have been pressed.
class DoubleTap {
 public:
  // Quick taps are ignored for at most `longest` seconds. Set it for buttons that players may want to press several
  // times in a row.
  explicit DoubleTap(double longest = std::numeric_limits<double>::infinity()) : longest(longest) {}

  bool IsSecond();  // call this once for each tap
  void Begin();     // counts the tap that brought up the button as the first one

 private:
  const double longest;
  double firstTap = -1, lastTap = -1;
};

}  // namespace ui
