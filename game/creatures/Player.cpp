#include "game/creatures/Player.h"

#include "engine/scene/Description.h"

namespace creatures {

void Player::Describe(engine::Description<Player>& d) {
  d.Inherit<BaseCreature>();
}

}  // namespace creatures
