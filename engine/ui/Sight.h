#pragma once
#include <optional>

#include "engine/core/Rect.h"
#include "engine/scene/Object.h"

namespace engine {

// How the elements of a tree are seen and reached; passed down from object to object.
struct Sight {
  float alpha = 1;
  float light = 1;
  float shift = 0;           // upwards, in canvas units
  std::optional<Rect> clip;  // of the canvas
  bool takesPresses = true;
  bool answers = true;  // else it keeps presses from what lies behind, and does nothing with them
  bool off = false;     // belongs to a control that does not answer
  bool hidden = false;
  int order = 0;  // above 0 it comes after everything else of its canvas
};

// A component that changes how its object and everything below it is seen.
class Influence : public Component {
 public:
  virtual void Apply(Sight& sight) const = 0;
};

}  // namespace engine
