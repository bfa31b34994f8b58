/*
 * Keeps the enabled boxes of each world in a list, tests rays against single boxes and gives out
 * the world-space bounds of the solid ones. SolidBoxes builds those bounds at most once a frame,
 * and enabling or disabling a box marks them as out of date, because they hold pointers to the
 * boxes.
 */
#include "engine/physics/BoxCollider.h"

#include <algorithm>

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

PerWorld<std::vector<BoxCollider*>> colliders;

struct SolidBoxCache {
  std::vector<Physics::SolidBox> boxes;
  long frame = 0;  // when the list was built; 0 if it is out of date
};
PerWorld<SolidBoxCache> solidBoxCache;

}  // namespace

void BoxCollider::Describe(Description<BoxCollider>& d) {
  FIELDS(centre, size, solid);
}

void BoxCollider::OnEnable() {
  colliders->push_back(this);
  solidBoxCache->frame = 0;
}

void BoxCollider::OnDisable() {
  std::erase(*colliders, this);
  solidBoxCache->frame = 0;
}

// Slab test: a point of the ray is inside the box if it is between the two faces of every axis.
std::optional<float> BoxCollider::Hit(const Ray& ray) const {
  const Matrix toLocal = Owner().ToLocal();
  // The direction isn't normalised again, so a distance along the local ray is the same number
  // along the world ray.
  const Vector3 origin = toLocal.TransformPoint(ray.origin) - centre,
                direction = toLocal.TransformDirection(ray.direction);
  const float origins[] = {origin.x, origin.y, origin.z}, directions[] = {direction.x, direction.y, direction.z};
  const float halfSizes[] = {size.x / 2, size.y / 2, size.z / 2};
  // Starting at 0 cuts off what lies behind the origin: a box behind it gives a negative `leave`
  // and so a miss, and a ray that starts inside hits at 0.
  float enter = 0, leave = INFINITY;
  for (int axis = 0; axis < 3; ++axis) {
    if (directions[axis] == 0) {
      if (std::abs(origins[axis]) > halfSizes[axis]) return {};
      continue;
    }
    const float a = (-halfSizes[axis] - origins[axis]) / directions[axis];
    const float b = (halfSizes[axis] - origins[axis]) / directions[axis];
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  return enter <= leave ? std::optional(enter) : std::nullopt;
}

namespace Physics {

const std::vector<SolidBox>& SolidBoxes() {
  auto& [boxes, frame] = *solidBoxCache;
  if (frame == Time::Frame()) return boxes;
  frame = Time::Frame();
  boxes.clear();
  for (const BoxCollider* collider : *colliders) {
    if (!collider->solid) continue;
    const Matrix& toWorld = collider->Owner().ToWorld();
    const Vector3 half = collider->size * 0.5f;
    // Half the width of the turned box along a world axis. A half size of (1, 0.5, 0.5) turned by
    // 45 degrees about y reaches 0.71 * 1 + 0.71 * 0.5, about 1.06, along x.
    const auto extent = [&](int axis) {
      return std::abs(toWorld(axis, 0)) * half.x + std::abs(toWorld(axis, 1)) * half.y +
             std::abs(toWorld(axis, 2)) * half.z;
    };
    boxes.push_back({collider, toWorld.TransformPoint(collider->centre), {extent(0), extent(1), extent(2)}});
  }
  return boxes;
}

}  // namespace Physics

}  // namespace engine
