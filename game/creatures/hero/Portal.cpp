/*
 * Runs the trip to another room as three queued steps: the portal grows from nothing, jumps to the
 * room's hero spawn together with the hero, then sinks and removes itself. Init fills the queue
 * and OnUpdate advances it, so the portal keeps its zero scale until Init is called. The hero is
 * looked up in the session rather than stored.
 */
#include "game/creatures/hero/Portal.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/model/account/SavedGame.h"
#include "game/world/rooms/Room.h"

namespace creatures {

namespace {
constexpr float depth = 10;  // deep enough to be out of sight
}

void Portal::Describe(engine::Description<Portal>& d) {
  FIELDS(spawnPortalTime, teleportAnimationDuration, portalDestroyAnimation);
}

void Portal::OnCreate() {
  // Grow adds to the current scale, so it has to start at zero.
  Owner().SetScale(0);
}

void Portal::OnUpdate() {
  steps.Update();
}

void Portal::Init(world::Room& to) {
  target = to;
  steps.Add([this] { return Grow(); }).Add([this] { return Carry(); }).Add([this] { return Sink(); });
}

Portal::StepResult Portal::Grow() {
  if (steps.StepTime() > spawnPortalTime) return StepResult::NextImmediately;
  Owner().SetScale(std::min(1.0f, Owner().LocalScale().x + engine::Time::Delta() / spawnPortalTime));
  return StepResult::Wait;
}

Portal::StepResult Portal::Carry() {
  if (steps.StepTime() <= teleportAnimationDuration) return StepResult::Wait;
  auto& hero = app::Session<HeroBody>();
  const engine::Vector3 position = target->HeroSpawn().Position();
  Owner().SetPosition(position);
  hero.Owner().SetPosition(position);
  hero.SetCurrentRoom(target.Get());
  app::App::SavedGame().Hero().SetScrolls(0);  // heroes who are beaten, or flee by quitting, have to find new ones
  return StepResult::Next;
}

Portal::StepResult Portal::Sink() {
  if (steps.StepTime() < portalDestroyAnimation) {
    // With a frame of 0.1 s and a duration of 0.5 s, this lowers it by 10 * 0.1 / 0.5 = 2.
    Owner().SetPosition(Owner().Position() - engine::up * (depth * engine::Time::Delta() / portalDestroyAnimation));
    return StepResult::Wait;
  }
  app::Session<HeroBody>().ExitPortal();
  Owner().Destroy();
  return StepResult::NextImmediately;
}

// Sends no exit event, unlike Sink, so the caller has to take care of the hero's state.
void Portal::StopManually() {
  steps.Stop();
  Owner().Destroy();
}

}  // namespace creatures
