#pragma once
#include "engine/core/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class BoxCollider;

// A box that falls, tumbles and comes to rest on solid colliders. Bodies don't collide with each other.
//
// Only the corners of the box collide. A corner that gets into a collider is moved out by the shortest way, together
// with the whole body, and pushed: away from the surface, and against the direction in which it slides. A push at a
// corner also turns the body. A body that has been slow for a moment falls asleep, and costs nothing until something
// moves it.
//
// Kinematic bodies aren't simulated, so that their objects can be moved by other code.
class RigidBody : public Component {
 public:
  static void Describe(Description<RigidBody>& d);
  void OnFixedUpdate() override;

  void SetKinematic(bool value);  // also resets velocity and forces
  void SetGravity(bool value) { gravity = value; }
  Vector3 Velocity() const { return velocity; }
  void SetVelocity(Vector3 value);

  // Forces, not impulses. Each one acts during the next fixed step only.
  void AddForce(Vector3 value);
  void AddTorque(Vector3 value);

 private:
  void Move(float time);
  void Collide();
  void CollideWith(const BoxCollider& collider);
  void HitSurface(Vector3 corner, Vector3 normal);
  void Push(Vector3 corner, Vector3 direction, float speedChange);
  float Inertia() const;

  bool IsAsleep() const;
  void WakeUp() { restingTime = 0; }
  void UpdateRestingTime(float time);

  bool kinematic = true;
  bool gravity = false;
  float mass = 1;
  Vector3 size{0.3f, 0.3f, 0.3f};

  Vector3 velocity, spin;  // per second; spin is in radians about each axis
  Vector3 force, torque;
  float restingTime = 0;  // for how long it has been slow
};

}  // namespace engine
