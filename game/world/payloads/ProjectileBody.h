#pragma once
#include "engine/core/Ref.h"
#include "engine/core/Vector.h"

namespace combat {
struct ITargetable;
struct Strike;
}  // namespace combat
namespace presentation {
class ParticlesControl;
}

namespace world {

// What players see of a payload in flight, such as an arrow. Hits are decided on a map of the ground, so only this has
// a height. The effect of an area, such as a ring of fire, always lies on the floor. All positions are in world space.
class ProjectileBody {
 public:
  // Starts above `origin`, at the height of the sender's weapon or hand.
  ProjectileBody(const combat::Strike& strike, engine::Vector3 origin);
  ProjectileBody(const ProjectileBody&) = delete;
  ~ProjectileBody();

  // For a straight flight: it will rise or sink so that it hits the target after this distance. By default, it keeps
  // its height.
  void AimAt(const combat::ITargetable& target, float distance);
  // `next` is the floor below its next position, and `step` the distance to it.
  void FlyStraight(engine::Vector3 next, float step);
  // For a homing projectile: it gradually gets to the height at which it should hit the target.
  void FlyTowards(const combat::ITargetable& target, engine::Vector3 next, float step);

  bool IsAboveOrBelow(const combat::ITargetable& target) const;

 private:
  void MoveTo(engine::Vector3 next);

  engine::Ref<presentation::ParticlesControl> particles;  // null if the payload is invisible
  float height;
  float slope = 0;  // how much it rises per unit of distance
};

}  // namespace world
