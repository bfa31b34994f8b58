#pragma once
#include <array>

#include "engine/core/Matrix.h"
#include "engine/core/Rect.h"

namespace engine {

// The six planes that enclose what a camera or the shadow map shows. Used to skip whatever is outside.
class ViewPlanes {
 public:
  explicit ViewPlanes(const Matrix& toView);  // as for gl_Position in a shader

  // Both may also return true for something just outside a corner of the view.
  bool MayShow(const Box& box, const Matrix& boxToWorld) const;
  bool MayShow(Vector3 centre, float radius) const;

 private:
  // A point is inside if Dot(inwards, point) + offset isn't negative.
  struct Plane {
    Vector3 inwards;
    float offset;
  };
  std::array<Plane, 6> planes;
};

}  // namespace engine
