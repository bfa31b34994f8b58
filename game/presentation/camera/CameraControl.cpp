#include "game/presentation/camera/CameraControl.h"

#include <cmath>
#include <stdexcept>

#include "engine/core/Time.h"
#include "engine/render/components/CameraView.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/foundation/Easing.h"
#include "game/foundation/IPlaceable.h"
#include "game/foundation/geometry/Ground.h"

namespace presentation {

using engine::Rotation;
using engine::Vector2;
using engine::Vector3;
using foundation::StepResult;

namespace {

constexpr float glideDuration = 0.4f;  // seconds
constexpr float stayDuration = 1.5f;

// Position on the ground. Zero if there is no subject or it isn't in a room.
Vector3 PointOf(foundation::IPlaceable* subject) {
  return subject && subject->IsInRoom() ? subject->LocalToWorld(subject->LocalPosition()) : Vector3{};
}

// Converts a horizontal angle at 16:9 to the vertical one that the engine expects, so that wider windows show more.
float VerticalAngle(float horizontalAngle) {
  const float half = std::tan(horizontalAngle / 2 * engine::degreesToRadians) * 9 / 16;
  return 2 * std::atan(half) * engine::radiansToDegrees;
}

}  // namespace

void CameraControl::Describe(engine::Description<CameraControl>& d) {
  FIELDS(velocityQueueLength, followingPlayerLerpCoef, decelerationSpeed, maxSpeed, shakeSpeedMultiplier);
}

void CameraControl::OnUpdate() {
  visit.Update();
}

void CameraControl::OnLateUpdate() {
  const bool isActive = app::App::HasGame() && app::App::Game().isInLocation && subject && subject->IsInRoom();
  if (!isActive) return;
  Turn();
  shaking.Update(shakeSpeedMultiplier);
  focus = NextFocus();
  MakeRoomForEnemy();
  Place();
  KeepFightVisible();
}

// Looking at the hero or an item

void CameraControl::Follow(foundation::IPlaceable* creature) {
  visit.Stop();
  glideStart.reset();
  followed = creature;
  subject = creature;
  focus = PointOf(creature);
}

void CameraControl::VisitItem(foundation::IPlaceable* item) {
  if (!item) throw std::invalid_argument("The camera has nothing to look at");
  if (IsInFight()) return;
  visit.Stop();  // another item's
  visit.AddCall([this, item = engine::Ref<foundation::IPlaceable>(item)] { StartGlideTo(item.Get()); })
      .Add([this] { return FinishGlide(); })
      .Add([this] { return Stay(); })
      .AddCall([this] { StartGlideTo(followed.Get()); })
      .Add([this] { return FinishGlide(); });
}

void CameraControl::StartGlideTo(foundation::IPlaceable* newSubject) {
  subject = newSubject;
  glideStart = focus;
}

StepResult CameraControl::FinishGlide() {
  if (visit.StepTime() < glideDuration) return StepResult::Wait;
  glideStart.reset();
  return StepResult::NextImmediately;
}

StepResult CameraControl::Stay() const {
  return visit.StepTime() < stayDuration && !IsInFight() ? StepResult::Wait : StepResult::NextImmediately;
}

bool CameraControl::IsInFight() const {
  return followed && followed->IsInFight();
}

Vector3 CameraControl::NextFocus() const {
  const Vector3 destination = PointOf(subject.Get());
  if (glideStart) return foundation::EaseOutQuart(*glideStart, destination, glideDuration, visit.StepTime());
  return engine::Lerp(focus, destination, engine::Time::Delta() * followingPlayerLerpCoef);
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

// Returns where on the ground the pointer is, relative to the centre of the view, and as if the camera faced north.
Vector2 CameraControl::PointerOnGround() const {
  const float cameraHeight = Owner().Position().y - PointOf(subject.Get()).y;
  // Goes from the camera in a direction until it reaches the ground. Returns how far that is on the map.
  const auto followToGround = [cameraHeight](Vector3 direction) {
    const float descent = -direction.y;
    return foundation::To2(direction) * (cameraHeight / descent);
  };
  const engine::Camera camera = Owner().Need<engine::CameraView>().View();
  const Vector2 centre = followToGround(Owner().Forward());
  const Vector2 pointer = followToGround(camera.ScreenToRay(pointerPosition).direction);

  const float cameraYaw = engine::Yaw(Owner().Forward());
  return foundation::Rotate(pointer - centre, cameraYaw);  // counter-clockwise, while the yaw is clockwise
}

void CameraControl::Shake(float delay, float force, float duration) {
  shaking.Add(delay, force, duration);
}

// The view

// The skills hide what is below the hero on the screen. If the enemy is there, the view moves towards them, and the
// hero moves up.
void CameraControl::MakeRoomForEnemy() {
  constexpr float share = 0.6f;  // of the way to the enemy
  constexpr float most = 1.3f;   // metres; any more, and the hero would be closer to the upper edge than to the skills
  constexpr float speed = 1;     // metres per second; slow, because the hero often changes the enemy
  const Vector3 down = Rotation::Euler(0, turning.Angle(), 0) * engine::forward;
  const float goal = engine::Clamp(share * Dot(OffsetToEnemy(), down), 0.0f, most);
  roomBelow = engine::MoveTowards(roomBelow, goal, engine::Time::Delta() * speed);
}

void CameraControl::Place() {
  // From the focus up to the camera, and from the focus to the point behind it in the centre of the view.
  const Vector3 arm = Rotation::Euler(-pose.angle, turning.Angle(), 0) * engine::forward * pose.distance;
  const Vector3 lead = Rotation::Euler(0, turning.Angle() + 180, 0) * engine::forward * (pose.offset - roomBelow);
  Owner().SetPosition(focus + arm + lead + shaking.Offset());
  Owner().SetRotation(Rotation::Look(-arm));
  Owner().Need<engine::CameraView>().fieldOfView = VerticalAngle(pose.fov);
}

// Walls are see-through where they would hide the subject. If there is an enemy nearby, this part extends to the enemy.
void CameraControl::KeepFightVisible() {
  constexpr float openingSpeed = 10;  // metres per second
  constexpr float closingSpeed = 2;   // slower, so that the player still sees the enemy fall and drop loot
  auto& view = Owner().Need<engine::CameraView>();
  view.focus = focus;
  const Vector3 toEnemy = OffsetToEnemy();
  const float speed = toEnemy == Vector3{} ? closingSpeed : openingSpeed;
  view.toSecondFocus = engine::MoveTowards(view.toSecondFocus, toEnemy, engine::Time::Delta() * speed);
}

// Zero if there is no enemy nearby.
Vector3 CameraControl::OffsetToEnemy() const {
  constexpr float maxDistance = 7;
  foundation::IPlaceable* enemy = subject->Opponent();
  if (!enemy) return {};
  const Vector3 offset = PointOf(enemy) - focus;
  return engine::Length(offset) < maxDistance ? offset : Vector3{};
}

bool CameraControl::Shows(Vector3 feet, float height) const {
  constexpr float side = 0.05f, below = 0.21f, above = 0.08f;  // the bars and skills, as fractions of the screen
  const engine::Camera view = Owner().Need<engine::CameraView>().View();
  const Vector3 foot = view.WorldToViewport(feet);
  const Vector3 head = view.WorldToViewport(feet + engine::up * height);
  return foot.x > side && foot.x < 1 - side && foot.y > below && head.y < 1 - above;
}

}  // namespace presentation
