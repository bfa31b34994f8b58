#include "game/presentation/camera/CameraControl.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Time.h"
#include "engine/render/components/CameraView.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/foundation/ContinuesPath.h"
#include "game/foundation/Easing.h"
#include "game/foundation/IPlaceable.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/geometry/Ground.h"

namespace presentation {

using engine::Rotation;
using engine::Vector2;
using engine::Vector3;
using foundation::ContinuesPath;

namespace {

constexpr float targetSwitchingDuration = 0.4f;
constexpr float interactiveItemFocusDuration = 1.5f;
constexpr float openingSpeed = 10;  // m/s; how fast the see-through part of the walls extends from hero to enemy
constexpr float closingSpeed = 2;   // and how fast it shrinks: the player should still see the enemy fall and drop loot
constexpr float minPointerDistance = 0.5f;  // closer to the centre of the view, tiny movements would spin the camera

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
  if (isDragging)
    TurnWithPointer();
  else
    TurnByInertia();
  CalculateShake();
  Place();
}

void CameraControl::Place() {
  lastFollowingPoint = FocusPoint(PointOf(target.Get()));
  const Vector3 arm = Rotation::Euler(-pose.angle, cameraAngleY, 0) * engine::forward * pose.distance;
  const Vector3 lead = Rotation::Euler(0, cameraAngleY + 180, 0) * engine::forward * pose.offset;
  Owner().SetPosition(lastFollowingPoint + arm + lead + currentShakeOffset);
  Owner().SetRotation(Rotation::Look(-arm));

  auto& view = Owner().Need<engine::CameraView>();
  view.fieldOfView = VerticalAngle(pose.fov);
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
  constexpr float side = 0.05f, below = 0.17f, above = 0.08f;  // fractions of the screen
  const engine::Camera view = Owner().Need<engine::CameraView>().View();
  const Vector3 foot = view.WorldToViewport(feet), head = view.WorldToViewport(feet + engine::up * height);
  return foot.x > side && foot.x < 1 - side && foot.y > below && head.y < 1 - above;
}

// Following

Vector3 CameraControl::FocusPoint(Vector3 targetPoint) const {
  if (!isTargetSwitching)
    return engine::Lerp(lastFollowingPoint, targetPoint, engine::Time::Delta() * followingPlayerLerpCoef);
  return foundation::EaseOutQuart(prevTargetPosition, targetPoint, targetSwitchingDuration, lastSetTargetDelta);
}

void CameraControl::SetTarget(foundation::IPlaceable* newTarget) {
  followed = newTarget;
  LookAt(newTarget);
}

void CameraControl::LookAt(foundation::IPlaceable* newTarget) {
  if (target == newTarget) return;
  prevTargetPosition = lastFollowingPoint;  // the camera may still be on its way to the old target
  lastFollowingPoint = PointOf(newTarget);
  target = newTarget;
  lastSetTargetDelta = 0;
}

void CameraControl::FocusInteractiveItem(foundation::IPlaceable* item) {
  if (!item) throw std::invalid_argument("The camera has nothing to look at");
  ResetSwitchTargetPath();
  switchTargetPath = std::make_unique<ContinuesPath>();
  switchTargetPath->Add([this, item = engine::Ref<foundation::IPlaceable>(item)] {
    LookAt(item.Get());
    isTargetSwitching = true;
  });
  EaseFromTargetToTarget(*switchTargetPath);
  switchTargetPath->Add([](ContinuesPath& path) {
    return path.DeltaF() < interactiveItemFocusDuration ? ContinuesPath::Statuses::Wait
                                                        : ContinuesPath::Statuses::NextImmediately;
  });
  switchTargetPath->Add([this] {
    LookAt(followed.Get());
    isTargetSwitching = true;
  });
  EaseFromTargetToTarget(*switchTargetPath);
}

void CameraControl::EaseFromTargetToTarget(ContinuesPath& path) {
  path.Add([this](ContinuesPath& running) {
    lastSetTargetDelta = running.DeltaF();
    if (lastSetTargetDelta < targetSwitchingDuration) return ContinuesPath::Statuses::Wait;
    isTargetSwitching = false;
    return ContinuesPath::Statuses::NextImmediately;
  });
}

void CameraControl::ResetSwitchTargetPath() {
  switchTargetPath.reset();
}

void CameraControl::ReturnToTarget() {
  ResetSwitchTargetPath();
  isTargetSwitching = false;
  target = followed;
  lastFollowingPoint = PointOf(target.Get());
}

// Turning

void CameraControl::OnInitializePotentialDrag() {
  velocityOnEndDrag = 0;
  velocityQueue.clear();
}

void CameraControl::OnBeginDrag(Vector2 position) {
  isDragging = true;
  pointerPosition = position;
  pointerWorldOffsetOnStart.reset();
  velocityQueue.clear();
}

void CameraControl::OnDrag(Vector2 position) {
  pointerPosition = position;
}

void CameraControl::OnEndDrag() {
  isDragging = false;
  timeOnEndDrag = engine::Time::Now();
  velocityOnEndDrag = engine::Clamp(GetVelocity(), -maxSpeed, maxSpeed);
  velocityQueue.clear();
}

void CameraControl::TurnWithPointer() {
  const Vector2 pointerOffset = GetPointerWorldOffset(pointerPosition);
  if (!pointerWorldOffsetOnStart) {
    if (engine::Length(pointerOffset) < minPointerDistance) return;
    pointerWorldOffsetOnStart = pointerOffset;
    cameraAngleYOnStart = cameraAngleY;
  }
  if (engine::Time::Delta() <= 0) return;
  const float targetAngle =
      cameraAngleYOnStart + foundation::GetClockwiseAngle(*pointerWorldOffsetOnStart, pointerOffset);
  const float turn = foundation::NormalizeAngle180(targetAngle - cameraAngleY);  // the shorter way round
  cameraAngleY += turn;

  velocityQueue.push_back(turn / engine::Time::Delta());
  while (static_cast<int>(velocityQueue.size()) > velocityQueueLength) velocityQueue.pop_front();
}

void CameraControl::TurnByInertia() {
  const auto elapsed = static_cast<float>(engine::Time::Now() - timeOnEndDrag);
  const float speed = engine::Clamp(std::abs(velocityOnEndDrag) - elapsed * decelerationSpeed, 0, maxSpeed);
  cameraAngleY += std::copysign(speed, velocityOnEndDrag) * engine::Time::Delta();
}

float CameraControl::GetVelocity() const {
  if (velocityQueue.empty()) return 0;
  return std::accumulate(velocityQueue.begin(), velocityQueue.end(), 0.0f) / static_cast<float>(velocityQueue.size());
}

// Offset on the ground from the pointer to the centre of the view, as if the camera faced north: its own rotation must
// not count.
Vector2 CameraControl::GetPointerWorldOffset(Vector2 screenPosition) const {
  const float height = Owner().Position().y - PointOf(target.Get()).y;
  const auto meetGround = [&](Vector3 direction) { return foundation::To2(direction * (height / -direction.y)); };

  const engine::Camera camera = Owner().Need<engine::CameraView>().View();
  const Vector2 offset = meetGround(Owner().Forward()) - meetGround(camera.ScreenToRay(screenPosition).direction);
  return foundation::Rotate(offset, engine::Yaw(Owner().Forward()));
}

// Shaking

void CameraControl::Shake(float delay, float force, float duration) {
  shakes.push_back({engine::Time::Now() + delay, force, duration});
}

void CameraControl::CalculateShake() {
  std::erase_if(shakes, [](const CameraShake& s) { return s.timeStarted + s.duration < engine::Time::Now(); });
  const float power = GetShakePower();
  if (power <= 0) {
    constexpr float calmingSpeed = 0.1f;
    currentShakeOffset = engine::MoveTowards(currentShakeOffset, {}, engine::Time::Delta() * calmingSpeed);
    return;
  }
  // Swings between the resting position and a point below it.
  if (currentShakeOffset == targetShakeOffset)
    targetShakeOffset = currentShakeOffset == Vector3{} ? -engine::up * power : Vector3{};
  currentShakeOffset =
      engine::MoveTowards(currentShakeOffset, targetShakeOffset, power * engine::Time::Delta() * shakeSpeedMultiplier);
}

// Returns the power of the strongest active shake. Each one fades linearly.
float CameraControl::GetShakePower() const {
  float power = 0;
  for (const CameraShake& shake : shakes) {
    const auto age = static_cast<float>(engine::Time::Now() - shake.timeStarted);
    if (age >= 0) power = std::max(power, shake.force * (1 - age / shake.duration));
  }
  return power;
}

}  // namespace presentation
