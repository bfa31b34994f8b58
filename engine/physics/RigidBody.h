#pragma once
#include "engine/core/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

class BoxCollider;

// A box that falls, tumbles and comes to rest on solid colliders. Bodies don't collide with each other. Kinematic
// bodies aren't simulated, so that their objects can be moved by other code.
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
  void Bounce(Vector3 corner, Vector3 normal);
  void UpdateRestingTime(float time);
  float Inertia() const;

  bool kinematic = true;
  bool gravity = false;
  float mass = 1;
  Vector3 size{0.3f, 0.3f, 0.3f};

  Vector3 velocity, spin;  // per second; spin is in radians about each axis
  Vector3 force, torque;
  float restingTime = 0;
};

}  // namespace engine
