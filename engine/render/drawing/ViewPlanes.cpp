#include "engine/render/drawing/ViewPlanes.h"

namespace engine {

// `toView` turns a point into (x, y, z, w). The point is visible if x, y and z are between -w and w, which makes six
// conditions, such as w + x >= 0. Each describes a plane. Its coefficients are the sum or the difference of two rows of
// the matrix, because each row calculates one of the four coordinates.
ViewPlanes::ViewPlanes(const Matrix& toView) {
  constexpr int w = 3;
  for (int axis : {0, 1, 2}) {
    for (float side : {-1.0f, 1.0f}) {
      const auto coefficient = [&](int column) { return toView(w, column) + side * toView(axis, column); };
      planes[count] = {{coefficient(0), coefficient(1), coefficient(2)}, coefficient(3)};
      ++count;
    }
  }
}

void ViewPlanes::IncludeCasters(Vector3 towardsSun, float height) {
  groundHeight = height;
  const Vector3 fall = towardsSun * (-1 / towardsSun.y);  // the way of a sunbeam through one metre of height
  for (Plane& plane : planes) plane.gainPerMetre = std::max(0.0f, Dot(plane.inwards, fall));
}

void ViewPlanes::Intersect(const ViewPlanes& other) {
  for (size_t i = 0; i < other.count; ++i) {
    planes.at(count) = other.planes[i];
    ++count;
  }
}

bool ViewPlanes::MayShow(const Box& box, const Matrix& boxToWorld) const {
  const Vector3 half = box.size * 0.5f;
  const Vector3 centre = boxToWorld.TransformPoint(box.centre);
  const Vector3 x = boxToWorld.TransformDirection({half.x, 0, 0});
  const Vector3 y = boxToWorld.TransformDirection({0, half.y, 0});
  const Vector3 z = boxToWorld.TransformDirection({0, 0, half.z});
  const float top = centre.y + std::abs(x.y) + std::abs(y.y) + std::abs(z.y);
  const float height = std::max(0.0f, top - groundHeight);
  for (const Plane& plane : std::span(planes).first(count)) {
    // How much further inside the innermost corner is than the centre, and how much further the end of its shadow.
    const float reach =
        std::abs(Dot(plane.inwards, x)) + std::abs(Dot(plane.inwards, y)) + std::abs(Dot(plane.inwards, z));
    const float shadow = plane.gainPerMetre * height;
    if (Dot(plane.inwards, centre) + plane.offset + reach + shadow < 0) return false;
  }
  return true;
}

bool ViewPlanes::MayShow(Vector3 centre, float radius) const {
  for (const Plane& plane : std::span(planes).first(count)) {
    const float distance = (Dot(plane.inwards, centre) + plane.offset) / Length(plane.inwards);
    if (distance < -radius) return false;
  }
  return true;
}

}  // namespace engine
