#include "game/creatures/Player.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/world/Level.h"

namespace creatures {

void Player::Describe(engine::Description<Player>& d) {
  d.Inherit<BaseCreature>();
}

void Player::Spawn(world::Room& room) {
  BaseCreature::Spawn(room);
  app::App::Game().Level()->InstantiateWalkingEnvironmentLight(Owner());
}

}  // namespace creatures
