/*
 * Copies the hero's x and z to its object on each late update and resets the rotation; while the
 * session has no hero, the object stays put.
 */
#include "game/run/HeroFollower.h"

#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"

namespace run {

void HeroFollower::Describe(engine::Description<HeroFollower>& d) {
  FIELDS(yRelative, y);
}

void HeroFollower::SetPosition() {
  const auto* hero = app::FindInSession<creatures::HeroBody>();
  if (!hero) return;
  const engine::Vector3 position = hero->Position();
  Owner().SetPosition({position.x, yRelative ? position.y : y, position.z});
  Owner().SetRotation({});
}

}  // namespace run
