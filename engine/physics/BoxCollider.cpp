#include "engine/physics/BoxCollider.h"

#include <algorithm>

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

PerWorld<std::vector<BoxCollider*>> colliders;

struct Floor {
  std::vector<Physics::Ground> grounds;
  long frame = 0;  // when the list was built; 0 if it is out of date
};
PerWorld<Floor> lastFloor;

}  // namespace

void BoxCollider::Describe(Description<BoxCollider>& d) {
  FIELDS(centre, size, solid);
}

void BoxCollider::OnEnable() {
  colliders->push_back(this);
  lastFloor->frame = 0;
}

void BoxCollider::OnDisable() {
  std::erase(*colliders, this);
  lastFloor->frame = 0;
}

// Slab test: a point of the ray is inside the box if it is between the two faces of every axis.
std::optional<float> BoxCollider::Hit(const Ray& ray) const {
  const Matrix toLocal = Owner().ToLocal();
  const Vector3 origin = toLocal.Point(ray.origin) - centre, direction = toLocal.Direction(ray.direction);
  const float origins[] = {origin.x, origin.y, origin.z}, directions[] = {direction.x, direction.y, direction.z};
  const float halves[] = {size.x / 2, size.y / 2, size.z / 2};
  float enter = 0, leave = INFINITY;
  for (int axis = 0; axis < 3; ++axis) {
    if (directions[axis] == 0) {
      if (std::abs(origins[axis]) > halves[axis]) return {};
      continue;
    }
    const float a = (-halves[axis] - origins[axis]) / directions[axis];
    const float b = (halves[axis] - origins[axis]) / directions[axis];
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  return enter <= leave ? std::optional(enter) : std::nullopt;
}

namespace Physics {

const std::vector<Ground>& Grounds() {
  auto& [grounds, frame] = *lastFloor;
  if (frame == Time::Frame()) return grounds;
  frame = Time::Frame();
  grounds.clear();
  for (const BoxCollider* box : *colliders) {
    if (!box->solid) continue;
    const Matrix& toWorld = box->Owner().ToWorld();
    const Vector3 half = box->size * 0.5f;
    const auto reach = [&](int axis) {
      return std::abs(toWorld(axis, 0)) * half.x + std::abs(toWorld(axis, 1)) * half.y +
             std::abs(toWorld(axis, 2)) * half.z;
    };
    grounds.push_back({box, toWorld.Point(box->centre), {reach(0), reach(1), reach(2)}});
  }
  return grounds;
}

}  // namespace Physics

}  // namespace engine
