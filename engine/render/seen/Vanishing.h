#pragma once
#include "engine/render/drawing/DrawList.h"
#include "engine/scene/Component.h"

namespace engine {

// What stands before the hero, or before whom he fights, vanishes as a whole, and comes back when it hides nobody any
// more. All that is drawn at its object or below follows it.
class Vanishing : public Component {
 public:
  float width = 1;   // of what hides him
  float height = 1;  // above the object's own place

  static void Describe(Description<Vanishing>& d);

  float Gone(const DrawList& list);  // in this picture, from 0 to 1

 private:
  bool Hides(Vector3 feet, Vector3 eye) const;

  float gone = 0;
  double seen = -1;  // the time of the last picture
};

}  // namespace engine
