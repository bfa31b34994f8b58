/*
 * Carries the hero into the bonus room and back with a queue of steps. `Begin` chooses the
 * direction by the room the hero is in. Movement steps are repeated until they return `Next`, and
 * the calls between them switch the room. The way back uses the entrance and the start position
 * stored on the way in, so one object has to serve both trips.
 */
#include "game/creatures/hero/BonusHop.h"

#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/RoomMonsters.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/world/floorplan/PlacedRooms.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector3;

namespace {

constexpr float entranceDistance = 2.5f, spawnDistance = 0.5f;
constexpr float hopTime = 0.45f, hopHeight = 1.6f;
// At this speed, a fall or rise of 3 units takes 0.15 seconds.
constexpr float dropHeight = 3, dropSpeed = 20;
constexpr float shakeForce = 0.3f, shakeDuration = 0.3f;
// High enough to finish a turn in one frame: at 60 frames per second, it allows more than 16,000
// degrees.
constexpr float instantTurn = 1e6f;  // degrees per second

// Height during a hop: a parabola that is 0 at both ends and 1 in the middle, times the highest point.
float HeightOfHop(float progress) {
  // A quarter of the way through, this is 4 * 0.25 * 0.75 * 1.6 = 1.2 units.
  return 4 * progress * (1 - progress) * hopHeight;
}

}  // namespace

bool BonusHop::IsInBonusRoom() const {
  return hero.CurrentRoom() && hero.CurrentRoom()->Type() == world::RoomTypes::Bonus;
}

void BonusHop::GoTo(world::RoomItem& entrance) {
  this->entrance = entrance;
  hero.Route().WalkToGoal();
}

bool BonusHop::CanStart() const {
  const engine::Vector2 position = hero.LocalPosition();
  if (IsInBonusRoom()) {
    const world::Room& room = *hero.CurrentRoom();
    const bool isCleared = MonstersIn(room).IsEmpty();
    // The way back starts near the spot where the hero landed, and only when no monsters are left.
    return isCleared && engine::Distance(room.HeroSpawn().LocalPosition(), position) < spawnDistance;
  }
  // Local positions can only be compared within one room, so this check has to come before the
  // distance.
  if (!entrance || entrance->CurrentRoom() != hero.CurrentRoom()) return false;
  return engine::Distance(entrance->LocalPosition(), position) < entranceDistance;
}

void BonusHop::Begin() {
  if (IsInBonusRoom()) {
    height = 0;
    steps.Add([this] { return Rise(); });
    steps.AddCall([this] { LeaveBonusRoom(); });
    steps.Add([this] { return HopBack(); });
  } else {
    // Must last until the hero is back: it is where the return hop ends, and it also tells which
    // room to return to.
    startPosition = hero.Position();
    steps.Add([this] { return HopToEntrance(); });
    steps.AddCall([this] { EnterBonusRoom(); });
    steps.Add([this] { return Fall(); });
  }
  // Queued last, so the hero gets this event only after the final movement, in either direction.
  steps.AddCall([this] { hero.Send(Event::EndBonusHop); });
}

void BonusHop::Update() {
  steps.Update();
}
void BonusHop::End() {
  steps.Stop();
}

// Into the bonus room

BonusHop::StepResult BonusHop::HopToEntrance() {
  // Measured from the fixed start, not from the moving hero, so the direction doesn't shrink to
  // nothing as they reach the entrance.
  hero.Movement().LookAlong(entrance->Position() - startPosition, instantTurn);
  return Hop(startPosition, entrance->Position());
}

void BonusHop::EnterBonusRoom() {
  hero.Game().requestBonusRoom.Raise();
  // The bonus room must have been placed by now, as it is dereferenced without a check.
  world::Room& room = *app::Session<world::PlacedRooms>().bonusRoom->Room();
  hero.Owner().SetPosition(room.HeroSpawn().Position());
  hero.SetCurrentRoom(&room);
  height = dropHeight;
  // Set here as well, so that the hero is already up in the air before the first step of the fall.
  hero.Movement().heightAboveFloor = height;
}

BonusHop::StepResult BonusHop::Fall() {
  const StepResult result = MoveToHeight(0);
  auto* camera = app::FindInSession<presentation::CameraControl>();
  // Only the step that reaches the floor returns `Next`, so the camera shakes once, on landing.
  if (result == StepResult::Next && camera) camera->Shake(0, shakeForce, shakeDuration);
  return result;
}

// Back out

BonusHop::StepResult BonusHop::Rise() {
  return MoveToHeight(dropHeight);
}

void BonusHop::LeaveBonusRoom() {
  hero.Owner().SetPosition(entrance->Position());
  hero.Owner().SetRotation(entrance->Owner().Rotation());
  hero.SetCurrentRoom(app::Session<world::PlacedRooms>().GetRoom(startPosition));
}

BonusHop::StepResult BonusHop::HopBack() {
  const StepResult result = Hop(entrance->Position(), startPosition);
  // Cleared only now, because every frame of the hop reads its position. Afterwards, `CanStart` is
  // false outside the bonus room until `GoTo` sets a new entrance.
  if (result == StepResult::Next) entrance = nullptr;
  return result;
}

// Called in every frame of the movement

BonusHop::StepResult BonusHop::Hop(Vector3 from, Vector3 to) {
  const float progress = engine::Clamp01(steps.StepTime() / hopTime);
  // The offset is taken from where the hero is now, so a deviation in one frame is made up for in
  // the next. Height is handled separately: after 0.225 of 0.45 seconds, the hero is halfway and
  // 1.6 units up.
  const Vector3 offset = engine::Lerp(from, to, progress) - hero.Position();
  hero.Movement().deltaMove = {offset.x, 0, offset.z};
  hero.Movement().heightAboveFloor = HeightOfHop(progress);
  return progress < 1 ? StepResult::Wait : StepResult::Next;
}

BonusHop::StepResult BonusHop::MoveToHeight(float end) {
  height = engine::MoveTowards(height, end, dropSpeed * engine::Time::Delta());
  hero.Movement().heightAboveFloor = height;
  // `MoveTowards` doesn't overshoot and ends exactly on the goal, so comparing floats with `==`
  // works here.
  return height == end ? StepResult::Next : StepResult::Wait;
}

}  // namespace creatures
