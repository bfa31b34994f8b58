#include "engine/physics/RigidBody.h"

#include <algorithm>
#include <optional>

#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

constexpr Vector3 gravityPull{0, -9.81f, 0};
constexpr float friction = 0.5f;
constexpr float fastestSpin = 7;  // radians per second; otherwise light debris would spin too fast to be seen

// A corner that hits a surface faster than this many metres per second bounces back with a part of its speed.
constexpr float slowestBounce = 1, bounciness = 0.25f;

// Metres per second. A body whose centre and corners are slower counts as resting: light debris never quite stops.
constexpr float restingSpeed = 0.3f;
constexpr float timeToSleep = 0.3f;

// The shortest way out of a box for a point that is given relative to the centre of the box. Empty if it isn't inside.
std::optional<Vector3> WayOutOfBox(Vector3 point, Vector3 boxSize) {
  const Vector3 half = boxSize * 0.5f;
  const Vector3 depth{half.x - std::abs(point.x), half.y - std::abs(point.y), half.z - std::abs(point.z)};
  const bool isInside = depth.x > 0 && depth.y > 0 && depth.z > 0;
  if (!isInside) return {};

  const float least = std::min({depth.x, depth.y, depth.z});
  if (depth.y == least) return Vector3{0, Sign(point.y) * depth.y, 0};
  if (depth.x == least) return Vector3{Sign(point.x) * depth.x, 0, 0};
  return Vector3{0, 0, Sign(point.z) * depth.z};
}

}  // namespace

void RigidBody::Describe(Description<RigidBody>& d) {
  FIELDS(kinematic, gravity, mass, size);
}

void RigidBody::SetKinematic(bool value) {
  kinematic = value;
  velocity = spin = force = torque = {};
  WakeUp();
}

void RigidBody::SetVelocity(Vector3 value) {
  velocity = value;
  WakeUp();
}

void RigidBody::AddForce(Vector3 value) {
  force += value;
  WakeUp();
}

void RigidBody::AddTorque(Vector3 value) {
  torque += value;
  WakeUp();
}

void RigidBody::OnFixedUpdate() {
  constexpr float time = Time::fixedStep;
  if (kinematic || IsAsleep()) return;
  velocity += (force / mass + (gravity ? gravityPull : Vector3{})) * time;
  spin += torque * (time / Inertia());
  if (Length(spin) > fastestSpin) spin = Normalized(spin) * fastestSpin;
  force = torque = {};

  Move(time);
  Collide();
  UpdateRestingTime(time);
}

void RigidBody::Move(float time) {
  Object& object = Owner();
  object.SetPosition(object.Position() + velocity * time);
  const float turn = Length(spin) * time * radiansToDegrees;
  if (turn > 0) object.SetRotation(Rotation::About(spin, turn) * object.Rotation());
}

void RigidBody::Collide() {
  const float radius = Length(size) / 2;
  Vector3 position = Owner().Position();
  for (const Physics::SolidBox& solid : Physics::SolidBoxes()) {
    if (!solid.IsNear(position, radius)) continue;
    CollideWith(*solid.box);
    position = Owner().Position();
  }
}

void RigidBody::CollideWith(const BoxCollider& collider) {
  const Matrix& colliderToWorld = collider.Owner().ToWorld();
  const Matrix worldToCollider = collider.Owner().ToLocal();
  const Rotation rotation = Owner().Rotation();

  for (int corner = 0; corner < 8; ++corner) {
    const Vector3 side{corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f};
    // Ask for the position each time: a corner before this one may have moved the body.
    const Vector3 point = Owner().Position() + rotation * (size * side);
    const Vector3 inCollider = worldToCollider.TransformPoint(point) - collider.centre;
    const std::optional<Vector3> wayOut = WayOutOfBox(inCollider, collider.size);
    if (!wayOut) continue;

    const Vector3 offset = colliderToWorld.TransformDirection(*wayOut);
    Owner().SetPosition(Owner().Position() + offset);
    HitSurface(point + offset, Normalized(offset));
  }
}

void RigidBody::HitSurface(Vector3 corner, Vector3 normal) {
  const Vector3 cornerVelocity = velocity + Cross(spin, corner - Owner().Position());
  const float impactSpeed = -Dot(cornerVelocity, normal);
  if (impactSpeed <= 0) return;  // it already moves away from the surface

  const bool bounces = impactSpeed > slowestBounce;
  Push(corner, normal, bounces ? impactSpeed * (1 + bounciness) : impactSpeed);

  const Vector3 sliding = cornerVelocity + normal * impactSpeed;  // the part of its velocity along the surface
  const float slidingSpeed = Length(sliding);
  if (slidingSpeed == 0) return;
  const Vector3 againstSliding = sliding / -slidingSpeed;
  Push(corner, againstSliding, std::min(slidingSpeed, friction * impactSpeed));
}

// Gives the body the impulse that changes the speed of this corner by `speedChange`.
void RigidBody::Push(Vector3 corner, Vector3 direction, float speedChange) {
  // How much an impulse turns the body: not at all if it points to the centre, and more the further it misses it.
  const Vector3 lever = Cross(corner - Owner().Position(), direction);

  // The corner moves because the body moves and because it turns. This is how much an impulse of 1 changes its speed.
  const float effect = 1 / mass + LengthSquared(lever) / Inertia();
  const float impulse = speedChange / effect;

  velocity += direction * (impulse / mass);
  spin += lever * (impulse / Inertia());
}

// How hard it is to turn the body. For simplicity, this is the value of a thin rod as long as the diagonal, whatever
// the axis. Only planks and shards of broken things are rigid bodies, where nobody notices the difference.
float RigidBody::Inertia() const {
  return mass * LengthSquared(size) / 12;
}

// Sleep

bool RigidBody::IsAsleep() const {
  return restingTime > timeToSleep;
}

void RigidBody::UpdateRestingTime(float time) {
  const float cornerSpeed = Length(spin) * Length(size) / 2;
  const bool isResting = Length(velocity) < restingSpeed && cornerSpeed < restingSpeed;
  restingTime = isResting ? restingTime + time : 0;
}

}  // namespace engine
