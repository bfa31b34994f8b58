#pragma once
#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Vector.h"
#include "engine/scene/Component.h"

namespace foundation {
struct IPlaceable;
class ContinuesPath;
}  // namespace foundation

namespace presentation {

// The game's camera. It looks down at the hero and follows them, orbits them when the player drags the ground, and
// briefly looks at whatever the hero has just opened. Its object also needs a CameraView.
class CameraControl : public engine::Component {
 public:
  CameraControl();
  ~CameraControl() override;
  static void Describe(engine::Description<CameraControl>& d);

  // Jumps to this target and follows it from then on.
  void SetTarget(foundation::IPlaceable* newTarget);
  void FocusInteractiveItem(foundation::IPlaceable* item);  // moves there, stays for a moment and returns
  void ReturnToTarget();                                    // jumps back to the followed target

  // True if a creature of this height would be visible there from head to foot, clear of the bars at the edges of the
  // screen.
  bool Shows(engine::Vector3 feet, float height) const;

  // Dragging by the player, in screen pixels. The camera turns so that the ground follows the pointer, and keeps
  // turning for a while after a fling.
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

  void Shake(float delay, float force, float duration);

  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  struct CameraShake {
    double timeStarted;
    float force, duration;
  };

  void Place();
  void LookAt(foundation::IPlaceable* newTarget);
  void ResetSwitchTargetPath();
  engine::Vector3 FocusPoint(engine::Vector3 targetPoint) const;
  engine::Vector3 OffsetToEnemy() const;
  void EaseFromTargetToTarget(foundation::ContinuesPath& path);

  void TurnWithPointer();
  void TurnByInertia();
  engine::Vector2 GetPointerWorldOffset(engine::Vector2 screenPosition) const;
  float GetVelocity() const;

  void CalculateShake();
  float GetShakePower() const;

  engine::Ref<foundation::IPlaceable> target;    // at the centre of the view
  engine::Ref<foundation::IPlaceable> followed;  // the camera returns to it

  // Position relative to the target
  float cameraAngleY = -135;
  Pose pose;

  // Following
  float followingPlayerLerpCoef = 100;  // how much of the way to the target it covers, per second
  engine::Vector3 lastFollowingPoint;
  std::unique_ptr<foundation::ContinuesPath> switchTargetPath;  // to an item and back
  bool isTargetSwitching = false;
  float lastSetTargetDelta = 0;        // seconds since it started to move to another target
  engine::Vector3 prevTargetPosition;  // where it started

  // Turning
  bool isDragging = false;
  engine::Vector2 pointerPosition;
  std::optional<engine::Vector2> pointerWorldOffsetOnStart;  // empty while the pointer is too close to the centre
  float cameraAngleYOnStart = 0;
  std::deque<float> velocityQueue;  // degrees per second
  int velocityQueueLength = 5;
  float velocityOnEndDrag = 0;
  double timeOnEndDrag = 0;
  float decelerationSpeed = 220;
  float maxSpeed = 720;

  // Shaking
  std::vector<CameraShake> shakes;
  engine::Vector3 targetShakeOffset, currentShakeOffset;
  float shakeSpeedMultiplier = 20;
};

}  // namespace presentation
