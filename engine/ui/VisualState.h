#pragma once
#include <optional>

#include "engine/core/Rect.h"
#include "engine/scene/Object.h"

namespace engine {

// What happens to a press on an element, provided that the element takes presses (see Element::TakesPresses).
enum class Presses {
  Received,   // by the element
  OnlyKeys,   // by the element if it was a key; clicks are swallowed
  Swallowed,  // by nobody: neither the element nor whatever is behind it
};

// How an element is displayed and whether it can be pressed. Passed down from each object to its children.
struct VisualState {
  float alpha = 1;
  float brightness = 1;
  float shift = 0;           // upwards, in canvas units
  std::optional<Rect> clip;  // in canvas units from the bottom left of the window
  Presses presses = Presses::Received;
  bool greyedOut = false;  // part of a disabled control
  bool hidden = false;
  int order = 0;  // above 0, it is drawn after everything else on its canvas
};

// A component that changes how its object and everything below it are displayed.
class VisualModifier : public Component {
 public:
  virtual void Apply(VisualState& visual) const = 0;
};

}  // namespace engine
