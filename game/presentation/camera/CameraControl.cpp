#include "game/presentation/camera/CameraControl.h"

#include <cmath>
#include <stdexcept>

#include "engine/core/Time.h"
#include "engine/render/components/CameraView.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/foundation/ContinuesPath.h"
#include "game/foundation/Easing.h"
#include "game/foundation/IPlaceable.h"
#include "game/foundation/geometry/Ground.h"

namespace presentation {

using engine::Rotation;
using engine::Vector2;
using engine::Vector3;
using foundation::ContinuesPath;

namespace {

constexpr float targetSwitchingDuration = 0.4f;  // seconds

// Position on the ground. Zero if there is no target or it isn't in a room.
Vector3 PointOf(foundation::IPlaceable* target) {
  return target && target->CurrentRoom() ? target->LocalToWorld(target->LocalPosition()) : Vector3{};
}

// Converts a horizontal angle at 16:9 to the vertical one that the engine expects, so that wider windows show more.
float VerticalAngle(float horizontalAngle) {
  const float half = std::tan(horizontalAngle / 2 * engine::degreesToRadians) * 9 / 16;
  return 2 * std::atan(half) * engine::radiansToDegrees;
}

}  // namespace

CameraControl::CameraControl() = default;
CameraControl::~CameraControl() = default;

void CameraControl::Describe(engine::Description<CameraControl>& d) {
  FIELDS(velocityQueueLength, followingPlayerLerpCoef, decelerationSpeed, maxSpeed, shakeSpeedMultiplier);
}

void CameraControl::OnUpdate() {
  if (switchTargetPath) switchTargetPath->Update();
}

void CameraControl::OnLateUpdate() {
  const bool isActive = app::App::HasGame() && app::App::Game().IsInLocation && target && target->CurrentRoom();
  if (!isActive) return;
  Turn();
  shaking.Update(shakeSpeedMultiplier);
  lastFollowingPoint = FocusPoint();
  Place();
  KeepFightVisible();
}

// Looking at a target

void CameraControl::SetTarget(foundation::IPlaceable* newTarget) {
  followed = newTarget;
  ReturnToTarget();
}

void CameraControl::StartMoveTo(foundation::IPlaceable* newTarget) {
  isTargetSwitching = true;
  if (target == newTarget) return;
  prevTargetPosition = lastFollowingPoint;  // the camera may still be on its way to the old target
  lastFollowingPoint = PointOf(newTarget);
  target = newTarget;
  lastSetTargetDelta = 0;
}

Vector3 CameraControl::FocusPoint() const {
  const Vector3 targetPoint = PointOf(target.Get());
  if (isTargetSwitching)
    return foundation::EaseOutQuart(prevTargetPosition, targetPoint, targetSwitchingDuration, lastSetTargetDelta);
  return engine::Lerp(lastFollowingPoint, targetPoint, engine::Time::Delta() * followingPlayerLerpCoef);
}

void CameraControl::FocusInteractiveItem(foundation::IPlaceable* item) {
  if (!item) throw std::invalid_argument("The camera has nothing to look at");
  using Step = ContinuesPath::Statuses;

  const auto leaveForItem = [this, item = engine::Ref<foundation::IPlaceable>(item)] { StartMoveTo(item.Get()); };
  const auto leaveForFollowed = [this] { StartMoveTo(followed.Get()); };
  const auto move = [this](ContinuesPath& path) {
    lastSetTargetDelta = path.DeltaF();
    if (lastSetTargetDelta < targetSwitchingDuration) return Step::Wait;
    isTargetSwitching = false;
    return Step::NextImmediately;
  };
  const auto stay = [](ContinuesPath& path) {
    constexpr float duration = 1.5f;
    return path.DeltaF() < duration ? Step::Wait : Step::NextImmediately;
  };

  switchTargetPath = std::make_unique<ContinuesPath>();
  switchTargetPath->Add(leaveForItem).Add(move).Add(stay).Add(leaveForFollowed).Add(move);
}

void CameraControl::ReturnToTarget() {
  switchTargetPath.reset();
  isTargetSwitching = false;
  target = followed;
  lastFollowingPoint = PointOf(target.Get());
}

// Turning

void CameraControl::OnInitializePotentialDrag() {
  turning.Stop();
}

void CameraControl::OnBeginDrag(Vector2 position) {
  pointerPosition = position;
  turning.BeginDrag();
}

void CameraControl::OnDrag(Vector2 position) {
  pointerPosition = position;
}

void CameraControl::OnEndDrag() {
  turning.EndDrag(maxSpeed);
}

void CameraControl::Turn() {
  if (turning.IsDragging())
    turning.TurnWithPointer(PointerOnGround(), velocityQueueLength);
  else
    turning.TurnByInertia(decelerationSpeed);
}

// The position that CameraTurning needs: on the ground, relative to the centre of the view, as if the camera faced
// north.
Vector2 CameraControl::PointerOnGround() const {
  const float height = Owner().Position().y - PointOf(target.Get()).y;
  const auto meetGround = [height](Vector3 direction) {
    const float distance = height / -direction.y;
    return foundation::To2(direction * distance);
  };
  const engine::Camera camera = Owner().Need<engine::CameraView>().View();
  const Vector2 centre = meetGround(Owner().Forward());
  const Vector2 pointer = meetGround(camera.ScreenToRay(pointerPosition).direction);
  return foundation::Rotate(pointer - centre, engine::Yaw(Owner().Forward()));
}

void CameraControl::Shake(float delay, float force, float duration) {
  shaking.Add(delay, force, duration);
}

// The view

void CameraControl::Place() {
  // From the target up to the camera, and from the target to the point behind it that the camera looks at.
  const Vector3 arm = Rotation::Euler(-pose.angle, turning.Angle(), 0) * engine::forward * pose.distance;
  const Vector3 lead = Rotation::Euler(0, turning.Angle() + 180, 0) * engine::forward * pose.offset;
  Owner().SetPosition(lastFollowingPoint + arm + lead + shaking.Offset());
  Owner().SetRotation(Rotation::Look(-arm));
  Owner().Need<engine::CameraView>().fieldOfView = VerticalAngle(pose.fov);
}

// Walls are see-through where they would hide the target. If there is an enemy nearby, this part extends to the enemy.
void CameraControl::KeepFightVisible() {
  constexpr float openingSpeed = 10;  // metres per second
  constexpr float closingSpeed = 2;   // slower, so that the player still sees the enemy fall and drop loot
  auto& view = Owner().Need<engine::CameraView>();
  view.focus = lastFollowingPoint;
  const Vector3 toEnemy = OffsetToEnemy();
  const float speed = toEnemy == Vector3{} ? closingSpeed : openingSpeed;
  view.toSecondFocus = engine::MoveTowards(view.toSecondFocus, toEnemy, engine::Time::Delta() * speed);
}

// Zero if there is no enemy nearby.
Vector3 CameraControl::OffsetToEnemy() const {
  constexpr float maxDistance = 7;
  foundation::IPlaceable* enemy = target->Opponent();
  if (!enemy) return {};
  const Vector3 offset = PointOf(enemy) - lastFollowingPoint;
  return engine::Length(offset) < maxDistance ? offset : Vector3{};
}

bool CameraControl::Shows(Vector3 feet, float height) const {
  constexpr float side = 0.05f, below = 0.17f, above = 0.08f;  // the bars, as fractions of the screen
  const engine::Camera view = Owner().Need<engine::CameraView>().View();
  const Vector3 foot = view.WorldToViewport(feet);
  const Vector3 head = view.WorldToViewport(feet + engine::up * height);
  return foot.x > side && foot.x < 1 - side && foot.y > below && head.y < 1 - above;
}

}  // namespace presentation
