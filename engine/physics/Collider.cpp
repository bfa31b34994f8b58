/*
 * Keeps the enabled colliders of each world in a list, finds the nearest one that a ray hits and
 * gathers the solid boxes as ground. Raycast asks each collider through the virtual Hit, solid or
 * not. Grounds takes solid boxes only and keeps its result for the frame, until a collider is
 * enabled or disabled.
 */
#include "engine/physics/Collider.h"

#include <algorithm>

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {
PerWorld<std::vector<Collider*>> colliders;

struct Floor {
  std::vector<Physics::Ground> grounds;
  long frame = 0;  // in which they were gathered; 0 once they have changed
};
PerWorld<Floor> lastFloor;

}  // namespace

void Collider::Describe(Description<Collider>& d) {
  d.Field("solid", &Collider::solid);
  d.Field("centre", &Collider::centre);
}

void Collider::OnEnable() {
  colliders->push_back(this);
  lastFloor->frame = 0;
}

void Collider::OnDisable() {
  std::erase(*colliders, this);
  lastFloor->frame = 0;
}

void BoxCollider::Describe(Description<BoxCollider>& d) {
  d.Inherit<Collider>();
  d.Field("size", &BoxCollider::size);
}

// Where the ray is between the two faces of every axis at once, it is inside the box.
std::optional<float> BoxCollider::Hit(const Ray& ray) const {
  const Matrix toLocal = Owner().ToLocal();
  const Vector3 origin = toLocal.Point(ray.origin) - centre, direction = toLocal.Direction(ray.direction);
  const float origins[] = {origin.x, origin.y, origin.z}, directions[] = {direction.x, direction.y, direction.z};
  const float halves[] = {size.x / 2, size.y / 2, size.z / 2};
  float enter = 0, leave = INFINITY;
  for (int axis = 0; axis < 3; ++axis) {
    // Parallel to the faces of this axis, the ray stays between them for its whole length or never
    // gets there, and dividing by 0 would tell nothing.
    if (directions[axis] == 0) {
      if (std::abs(origins[axis]) > halves[axis]) return {};
      continue;
    }
    // From -3 with direction 1 and a half size of 0.5, the ray meets the faces at 2.5 and 3.5.
    // With direction -1 the order of a and b turns round, hence the min and max below.
    const float a = (-halves[axis] - origins[axis]) / directions[axis];
    const float b = (halves[axis] - origins[axis]) / directions[axis];
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  return enter <= leave ? std::optional(enter) : std::nullopt;
}

void SphereCollider::Describe(Description<SphereCollider>& d) {
  d.Inherit<Collider>();
  d.Field("radius", &SphereCollider::radius);
}

std::optional<float> SphereCollider::Hit(const Ray& ray) const {
  const Vector3 toCentre = Owner().ToWorld().Point(centre) - ray.origin;
  // One radius has to serve all directions, so only the x scale counts.
  const float size = radius * Owner().WorldScale().x;
  const float along = Dot(toCentre, ray.direction);
  // The square of half the way through the sphere, by Pythagoras; this needs a ray direction of
  // length 1. With the centre 5 ahead and 0.3 aside and a size of 0.5, it is 0.25 - 0.09 = 0.16,
  // so the hit is at 5 - 0.4 = 4.6.
  const float inside = size * size - (LengthSquared(toCentre) - along * along);
  // Either the ray passes beside the sphere, or even the far side of it is behind the origin.
  if (inside < 0 || along + std::sqrt(inside) < 0) return {};
  return std::max(0.0f, along - std::sqrt(inside));
}

namespace Physics {

const std::vector<Ground>& Grounds() {
  auto& [grounds, frame] = *lastFloor;
  if (frame == Time::Frame()) return grounds;
  frame = Time::Frame();
  grounds.clear();
  for (const Collider* collider : *colliders) {
    // Spheres are left out even if they are solid.
    const auto* box = collider->solid ? dynamic_cast<const BoxCollider*>(collider) : nullptr;
    if (!box) continue;
    const Matrix& toWorld = box->Owner().ToWorld();
    const auto reachOf = [&](Vector3 side) {
      const Vector3 way = toWorld.Direction(side * 0.5f);
      return Vector3{std::abs(way.x), std::abs(way.y), std::abs(way.z)};
    };
    const Vector3 size = box->size;
    grounds.push_back(
        {box, toWorld.Point(box->centre), reachOf({size.x, 0, 0}) + reachOf({0, size.y, 0}) + reachOf({0, 0, size.z})});
  }
  return grounds;
}

std::optional<Touch> Raycast(const Ray& ray) {
  std::optional<Touch> nearest;
  for (const Collider* collider : *colliders) {
    const auto distance = collider->Hit(ray);
    // At equal distances the collider that was enabled first stays the nearest.
    if (!distance || (nearest && nearest->distance <= *distance)) continue;
    nearest = {collider->Owner(), ray.At(*distance), *distance};
  }
  return nearest;
}

}  // namespace Physics

}  // namespace engine
