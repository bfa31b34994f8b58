#include "engine/physics/RigidBody.h"

#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {
constexpr Vector3 gravityPull{0, -9.81f, 0};
constexpr float bounce = 0.25f;
constexpr float friction = 0.5f;
constexpr float fastestSpin = 7;  // radians per second; otherwise light debris would spin too fast to be seen
// Metres per second. A body whose centre and corners are slower counts as resting: light debris never quite stops.
constexpr float restingSpeed = 0.3f;
constexpr float timeToSleep = 0.3f;
}  // namespace

void RigidBody::Describe(Description<RigidBody>& d) {
  FIELDS(kinematic, gravity, mass, size);
}

void RigidBody::SetKinematic(bool value) {
  kinematic = value;
  velocity = spin = force = torque = {};
  restingTime = 0;
}

void RigidBody::SetVelocity(Vector3 value) {
  velocity = value;
  restingTime = 0;
}

void RigidBody::AddForce(Vector3 value) {
  force += value;
  restingTime = 0;
}

void RigidBody::AddTorque(Vector3 value) {
  torque += value;
  restingTime = 0;
}

// Calculated as for a thin rod as long as the diagonal. Only planks and shards use it, so nobody notices.
float RigidBody::Inertia() const {
  return mass * LengthSquared(size) / 12;
}

void RigidBody::OnFixedUpdate() {
  constexpr float time = Time::fixedStep;
  if (kinematic || restingTime > timeToSleep) return;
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
  const Matrix& toWorld = collider.Owner().ToWorld();
  const Vector3 half = collider.size * 0.5f;
  const Matrix toLocal = collider.Owner().ToLocal();
  const Rotation rotation = Owner().Rotation();

  for (int corner = 0; corner < 8; ++corner) {
    const Vector3 side{corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f};
    const Vector3 point = Owner().Position() + rotation * (size * side);
    const Vector3 inside = toLocal.TransformPoint(point) - collider.centre;
    const Vector3 depth{half.x - std::abs(inside.x), half.y - std::abs(inside.y), half.z - std::abs(inside.z)};
    if (depth.x <= 0 || depth.y <= 0 || depth.z <= 0) continue;

    Vector3 out;  // the shortest way out of the collider
    if (depth.y <= depth.x && depth.y <= depth.z)
      out = {0, Sign(inside.y) * depth.y, 0};
    else if (depth.x <= depth.z)
      out = {Sign(inside.x) * depth.x, 0, 0};
    else
      out = {0, 0, Sign(inside.z) * depth.z};
    const Vector3 offset = toWorld.TransformDirection(out);
    Owner().SetPosition(Owner().Position() + offset);
    Bounce(point + offset, Normalized(offset));
  }
}

// Applies an impulse at the corner, away from the collider, and friction along its surface. Both affect velocity and
// spin.
void RigidBody::Bounce(Vector3 corner, Vector3 normal) {
  const Vector3 arm = corner - Owner().Position();
  const auto push = [&](Vector3 direction, float speed) {
    const Vector3 lever = Cross(arm, direction);
    const float strength = speed / (1 / mass + LengthSquared(lever) / Inertia());
    velocity += direction * (strength / mass);
    spin += lever * (strength / Inertia());
  };
  const Vector3 speed = velocity + Cross(spin, arm);
  const float falling = -Dot(speed, normal);
  if (falling <= 0) return;
  push(normal, falling * (falling > 1 ? 1 + bounce : 1));  // slow impacts don't bounce

  const Vector3 sliding = speed + normal * falling;
  const float slidingSpeed = Length(sliding);
  if (slidingSpeed > 0) push(sliding / -slidingSpeed, std::min(slidingSpeed, friction * falling));
}

void RigidBody::UpdateRestingTime(float time) {
  const bool resting = Length(velocity) < restingSpeed && Length(spin) * Length(size) / 2 < restingSpeed;
  restingTime = resting ? restingTime + time : 0;
}

}  // namespace engine
