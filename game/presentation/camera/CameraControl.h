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

// The game's eye. It looks down at the hero and follows him, turns about him when the player drags the ground, and
// glances at what the hero has just opened. Its object carries a CameraView, too.
class CameraControl : public engine::Component {
 public:
  CameraControl();
  ~CameraControl() override;
  static void Describe(engine::Description<CameraControl>& d);

  // Whom it follows. A new target is in view at once.
  void SetTarget(foundation::IPlaceable* newTarget);
  void FocusInteractiveItem(foundation::IPlaceable* item);  // over to it, a moment there, and back
  void LookBack();                                          // at once, and to where its target is now

  // Whether who stands there is seen from head to foot, and not behind the bars at the edges of the screen.
  bool Shows(engine::Vector3 feet, float height) const;

  // The player's drag, in pixels of the screen. The ground under the pointer keeps its bearing, and a fling coasts.
  void OnInitializePotentialDrag();
  void OnBeginDrag(engine::Vector2 position);
  void OnDrag(engine::Vector2 position);
  void OnEndDrag();

  // How it stands to the hero. Developers try out others.
  struct Pose {
    float angle = 55;  // steepness
    float distance = 14.5f;
    float fov = 64.5f;    // across a picture of 16:9
    float offset = 0.4f;  // how far beyond the target it looks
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
  engine::Vector3 WayToEnemy() const;
  void EaseFromTargetToTarget(foundation::ContinuesPath& path);

  void TurnWithPointer();
  void TurnByInertia();
  engine::Vector2 GetPointerWorldOffset(engine::Vector2 screenPosition) const;
  float GetVelocity() const;

  void CalculateShake();
  float GetShakePower() const;

  engine::Ref<foundation::IPlaceable> target;    // in the middle of the view
  engine::Ref<foundation::IPlaceable> followed;  // to whom it comes back

  // The arm from the focus to the eye
  float cameraAngleY = -135;
  Pose pose;

  // Following
  float followingPlayerLerpCoef = 100;
  engine::Vector3 lastFollowingPoint;
  std::unique_ptr<foundation::ContinuesPath> switchTargetPath;
  bool isTargetSwitching = false;
  float lastSetTargetDelta = 0;
  engine::Vector3 prevTargetPosition;

  // Turning
  bool isDragging = false;
  engine::Vector2 pointerPosition;
  std::optional<engine::Vector2> pointerWorldOffsetOnStart;  // none while the pointer is too near to the middle
  float cameraAngleYOnStart = 0;
  std::deque<float> velocityQueue;  // degrees a second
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
