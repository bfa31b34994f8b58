#pragma once
#include <memory>
#include <optional>

#include "engine/core/Vector.h"
#include "game/combat/Attack.h"

namespace world {
struct ITargetable;
}

namespace combat {

// Sends out the payloads of all attacks, and keeps those that live on: projectiles, auras, channelled areas.
class AttackPayloadManager {
 public:
  // Places and directions are in the sender's room. Left out, it starts at the sender's hand or weapon (or above its
  // target) and flies towards the target, or straight ahead if there is none. Only what hits at once takes a direction.
  void LaunchPayload(std::shared_ptr<const Strike> strike, world::ITargetable* target,
                     std::optional<engine::Vector2> origin = {}, std::optional<engine::Vector2> direction = {});
  void Update();  // each frame

  // Ends what one execution of an attack keeps up by one of its payloads.
  void DestroyPayload(const Strike& strike);
  void DestroyPayloadsImmediate();  // the level is gone
};

}  // namespace combat
