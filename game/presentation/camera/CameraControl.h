#pragma once
#include <optional>

#include "engine/core/Vector.h"
#include "engine/scene/Component.h"
#include "game/foundation/StepQueue.h"
#include "game/presentation/camera/CameraShaking.h"
#include "game/presentation/camera/CameraTurning.h"

namespace foundation {
struct IPlaceable;
}

namespace presentation {

// The game's camera. It follows the hero and looks down at them. When the hero has opened an item, the camera glides to
// it, stays there for a moment and glides back, unless there is a fight. The player can turn the camera around what it
// looks at.
//
// Its object also needs a CameraView.
class CameraControl : public engine::Component {
 public:
  static void Describe(engine::Description<CameraControl>& d);

  void Follow(foundation::IPlaceable* creature);  // jumps there, and no longer visits an item
  // Visits the item, and then returns to the creature that it follows. If this one is in a fight, the camera stays.
  void VisitItem(foundation::IPlaceable* item);

  // Whether a creature of this height would be visible there from head to foot, clear of the bars at the edges of the
  // screen.
  bool Shows(engine::Vector3 feet, float height) const;

  // Turning. The player drags the ground, and the position of the pointer is in pixels. The first function is called
  // when they press the mouse button; they may not move the mouse afterwards.
  void OnInitializePotentialDrag();
  void OnBeginDrag(engine::Vector2 position);
  void OnDrag(engine::Vector2 position);
  void OnEndDrag();
  void TurnBack() { turning = {}; }  // to where it looks from at the start, also if the player is still dragging

  // Position relative to the creature that the camera looks at. Developers can try out others.
  struct Pose {
    float angle = 55;  // degrees; 90 looks straight down
    float distance = 14.5f;
    float fov = 64.5f;    // horizontal, at 16:9
    float offset = 0.4f;  // how far beyond the creature the camera looks
  };
  void SetPose(Pose value) { pose = value; }

  void Shake(float delay, float force, float duration);  // see CameraShaking

  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  void StartGlideTo(foundation::IPlaceable* newSubject);
  foundation::StepResult FinishGlide();
  foundation::StepResult Stay() const;
  bool IsInFight() const;
  engine::Vector3 NextFocus() const;
  void Turn();
  engine::Vector2 PointerOnGround() const;
  void MakeRoomForEnemy();
  void Place();
  void KeepFightVisible();
  engine::Vector3 OffsetToEnemy() const;

  engine::Ref<foundation::IPlaceable> followed;
  engine::Ref<foundation::IPlaceable> subject;  // what the camera looks at: `followed`, or an item during a visit
  engine::Vector3 focus;                        // the point on the ground that it looks at, at the subject or near it
  foundation::StepQueue visit;                  // the steps to an item and back; empty if there is no visit
  std::optional<engine::Vector3> glideStart;    // the focus before the camera left for the subject; empty on arrival

  float roomBelow = 0;  // how far the view has moved towards the player's side, in metres, to show an enemy there

  Pose pose;
  CameraTurning turning;
  engine::Vector2 pointerPosition;  // in pixels
  CameraShaking shaking;

  // Scenes can set these.
  float followingPlayerLerpCoef = 100;  // how fast `focus` follows the subject; 100 means without a visible delay
  int velocityQueueLength = 5;          // the speed of a drag is an average of this many frames
  float decelerationSpeed = 220;        // after a drag, in degrees per second, each second
  float maxSpeed = 720;                 // after a drag, in degrees per second
  float shakeSpeedMultiplier = 20;
};

}  // namespace presentation
