#pragma once
#include <array>

#include "engine/core/Matrix.h"
#include "engine/core/Rect.h"

namespace engine {

// The planes that enclose what a camera or the shadow map shows. Used to skip whatever is outside.
class ViewPlanes {
 public:
  explicit ViewPlanes(const Matrix& toView);  // as for gl_Position in a shader

  // Also encloses boxes whose shadow on the ground is inside. Only affects the present planes, so call it before
  // Intersect.
  void IncludeCasters(Vector3 towardsSun, float groundHeight);
  void Intersect(const ViewPlanes& other);  // encloses only what both do

  // Both may also return true for something just outside a corner of the view.
  bool MayShow(const Box& box, const Matrix& boxToWorld) const;
  bool MayShow(Vector3 centre, float radius) const;

 private:
  // A point is inside if Dot(inwards, point) + offset isn't negative.
  struct Plane {
    Vector3 inwards;
    float offset;
    float gainPerMetre = 0;  // how much further inside a shadow gets with each metre that it falls
  };
  std::array<Plane, 12> planes;  // twice six, because two views may be intersected
  size_t count = 0;
  float groundHeight = 0;  // if casters are included
};

}  // namespace engine
