/*
 * Keeps the particles of a payload in step with its movement over the ground. The height starts at
 * that of the sender's weapon and changes with each flight step, by a slope fixed at the launch or
 * towards the target's aim height. MoveTo then places and turns the particles, if there are any.
 */
#include "game/world/payloads/ProjectileBody.h"

#include <cmath>

#include "engine/scene/Object.h"
#include "game/app/Session.h"
#include "game/combat/Attack.h"
#include "game/combat/ICombatant.h"
#include "game/presentation/effects/ParticlesControl.h"
#include "game/presentation/effects/ParticlesManager.h"

namespace world {

using combat::ITargetable;
using combat::Strike;
using engine::Vector3;

namespace {

// The height at which a projectile should hit the target.
float AimHeight(const ITargetable& target) {
  constexpr float shareOfHeight = 0.75f;
  return target.Position().y + shareOfHeight * target.Height();
}

}  // namespace

ProjectileBody::ProjectileBody(const Strike& strike, Vector3 origin)
    : height(strike.execution->sender->ProjectileStart().y) {
  const std::string& replacement = strike.execution->projectileVisualEffect;
  const std::string& effect = replacement.empty() ? strike.payload->projectileVisualEffect : replacement;
  particles = app::Session<presentation::ParticlesManager>().SpawnProjectile(effect, {origin.x, height, origin.z});
  // The effect was spawned at `height`, so one that lies on the floor must be brought down before
  // the first flight step.
  if (particles && particles->LiesOnFloor()) MoveTo(origin);
}

ProjectileBody::~ProjectileBody() {
  if (particles) particles->Stop();
}

void ProjectileBody::AimAt(const ITargetable& target, float distance) {
  // From height 1 to an aim height of 1.5 over a distance of 10, the slope is 0.05. A distance of
  // 0 can't be divided by, so the flight stays level.
  slope = distance > 0 ? (AimHeight(target) - height) / distance : 0;
}

void ProjectileBody::FlyStraight(Vector3 next, float step) {
  height += slope * step;
  MoveTo(next);
}

void ProjectileBody::FlyTowards(const ITargetable& target, Vector3 next, float step) {
  height = engine::MoveTowards(height, AimHeight(target), step);
  MoveTo(next);
}

bool ProjectileBody::IsAboveOrBelow(const ITargetable& target) const {
  if (!particles) return false;  // it is invisible
  constexpr float tolerance = 0.35f;
  return std::abs(height - AimHeight(target)) > tolerance;
}

void ProjectileBody::MoveTo(Vector3 next) {
  if (!particles) return;
  engine::Object& object = particles->Owner();
  if (particles->LiesOnFloor()) return object.SetPosition(next);
  next.y = height;
  const Vector3 last = object.Position();
  object.SetPosition(next);
  // Without movement the difference is zero and gives no direction to look in, so the old rotation
  // stays.
  if (next != last) object.SetRotation(engine::Rotation::Look(next - last));
}

}  // namespace world
