#pragma once
#include <memory>

#include "engine/core/Vector.h"
#include "engine/scene/Component.h"
#include "game/presentation/camera/CameraShaking.h"
#include "game/presentation/camera/CameraTurning.h"

namespace foundation {
struct IPlaceable;
class ContinuesPath;
}  // namespace foundation

namespace presentation {

// The game's camera. It looks down at its target, which usually is the hero, and follows them. When the hero has opened
// something, it moves there, stays for a moment and returns to the hero. The player can turn it around its target.
//
// Its object also needs a CameraView.
class CameraControl : public engine::Component {
 public:
  CameraControl();
  ~CameraControl() override;
  static void Describe(engine::Description<CameraControl>& d);

  // Jumps to this target and follows it from then on.
  void SetTarget(foundation::IPlaceable* newTarget);
  void FocusInteractiveItem(foundation::IPlaceable* item);  // moves there, stays for a moment and returns
  void ReturnToTarget();                                    // jumps back without waiting for the end of that

  // Whether a creature of this height would be visible there from head to foot, clear of the bars at the edges of the
  // screen.
  bool Shows(engine::Vector3 feet, float height) const;

  // Turning. The player drags the ground, and the position of the pointer is in pixels. The first function is called
  // when they press the mouse button; they may not move the mouse afterwards.
  void OnInitializePotentialDrag();
  void OnBeginDrag(engine::Vector2 position);
  void OnDrag(engine::Vector2 position);
  void OnEndDrag();

  // Position relative to the hero. Developers can try out others.
  struct Pose {
    float angle = 55;  // degrees; 90 looks straight down
    float distance = 14.5f;
    float fov = 64.5f;    // horizontal, at 16:9
    float offset = 0.4f;  // how far beyond the target the camera looks
  };
  void SetPose(Pose value) { pose = value; }

  void Shake(float delay, float force, float duration);  // see CameraShaking

  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  void StartMoveTo(foundation::IPlaceable* newTarget);
  engine::Vector3 FocusPoint() const;
  void Turn();
  engine::Vector2 PointerOnGround() const;
  void Place();
  void KeepFightVisible();
  engine::Vector3 OffsetToEnemy() const;

  engine::Ref<foundation::IPlaceable> target;    // what the camera looks at now
  engine::Ref<foundation::IPlaceable> followed;  // what it returns to after looking at an item
  engine::Vector3 lastFollowingPoint;            // the point that it looked at in the last frame

  // Moving from the previous target to this one
  std::unique_ptr<foundation::ContinuesPath> switchTargetPath;  // the steps to an item and back
  bool isTargetSwitching = false;                               // on the way now
  engine::Vector3 prevTargetPosition;                           // where this way began
  float lastSetTargetDelta = 0;                                 // and when, in seconds ago

  Pose pose;
  CameraTurning turning;
  engine::Vector2 pointerPosition;  // in pixels
  CameraShaking shaking;

  // Scenes can set these.
  float followingPlayerLerpCoef = 100;  // how much of the way to the target the camera covers, per second
  int velocityQueueLength = 5;          // the speed of a drag is an average of this many frames
  float decelerationSpeed = 220;        // after a drag, in degrees per second, each second
  float maxSpeed = 720;                 // after a drag, in degrees per second
  float shakeSpeedMultiplier = 20;
};

}  // namespace presentation
