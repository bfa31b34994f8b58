#pragma once
#include <optional>

#include "engine/core/Rect.h"
#include "engine/scene/Object.h"

namespace engine {

// How an element is displayed and whether it can be pressed. Passed down from each object to its children.
struct VisualState {
  float alpha = 1;
  float brightness = 1;
  float shift = 0;           // upwards, in canvas units
  std::optional<Rect> clip;  // in canvas units from the bottom left of the window
  bool takesPresses = true;  // otherwise, presses go through to whatever is behind it
  bool greyedOut = false;    // part of a disabled control
  bool hidden = false;
  int order = 0;  // above 0, it is drawn after everything else on its canvas
};

// A component that changes how its object and everything below it are displayed.
class VisualModifier : public Component {
 public:
  virtual void Apply(VisualState& visual) const = 0;
};

}  // namespace engine
