/*
 * Puts its owner at the hero's x and z, at the hero's height or at the fixed height y, and resets
 * its rotation.
 */
#include "game/run/PlayerRelativePositioner.h"

#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/creatures/hero/Player.h"

namespace run {

void PlayerRelativePositioner::Describe(engine::Description<PlayerRelativePositioner>& d) {
  FIELDS(yRelative, y);
}

void PlayerRelativePositioner::SetPosition() {
  const auto* hero = app::FindInSession<creatures::Player>();
  // Without a hero, the owner stays as it is.
  if (!hero) return;
  const engine::Vector3 position = hero->Position();
  Owner().SetPosition({position.x, yRelative ? position.y : y, position.z});
  Owner().SetRotation({});
}

}  // namespace run
