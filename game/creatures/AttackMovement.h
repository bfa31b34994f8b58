#pragma once
#include "engine/core/Vector.h"
#include "game/combat/Attack.h"

namespace creatures {

class BaseCreature;
struct AnimationInfo;

// Returns where a dash or leap would end if the creature began it now, in the frame of its room. `flight` is the part
// of the attack in which it does so.
engine::Vector2 FindLanding(BaseCreature& creature, const combat::Attack& attack, const combat::AttackPart& flight);

// Turns and moves a creature during one of its attacks.
//
// An attack consists of parts. When one begins, the creature aims at a point and starts to turn there. How it moves
// until the end of the part depends on the movement type:
//
// | Type       | Aims at               | Moves                                                    |
// |------------|-----------------------|----------------------------------------------------------|
// | Dash, Leap | the end of its flight | there, in a straight line; a leap also rises and falls   |
// | Root       | its target            | only if the animation does, for example with a lunge     |
// | Free       | its target            | on along its path, as if it weren't attacking            |
//
// The class remembers all positions in world space, because a dash or leap can end in the next room.
class AttackMovement {
 public:
  explicit AttackMovement(BaseCreature& creature) : creature(creature) {}
  void SetAnimation(const AnimationInfo& value) { animation = &value; }  // that plays during the whole attack

  void BeginPart(const combat::AttackPart& part);
  engine::Vector3 Aim() const { return aim; }
  engine::Vector3 AimDirection() const { return aimDirection; }

  void Turn();                // call it every frame
  void Move(float progress);  // call it every frame until the part is over. `progress` goes from 0 to 1
  void Land();                // call it when the part is over. Only does something after a dash or leap

 private:
  engine::Vector2 FindLocalAim() const;
  void Fly(float progress);
  void MoveWithAnimation();

  BaseCreature& creature;
  const AnimationInfo* animation = nullptr;  // null if there is none
  engine::Vector3 lastTravel;                // how far the animation had moved the creature in the last frame

  // The latest part
  const combat::AttackPart* part = nullptr;
  engine::Vector3 start;  // where the creature was when it began
  engine::Vector3 aim;
  engine::Vector3 aimDirection;  // zero until the first part begins
  float flown = 0;               // how much of a dash or leap is over, from 0 to 1
};

}  // namespace creatures
