#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "game/combat/flight/SpawnedProjectilePayload.h"

namespace combat {

// Sends out the payloads of all attacks, and keeps those that live on: projectiles, auras, channelled areas.
class AttackPayloadManager {
 public:
  // Places and directions are in the sender's room. Left out, it starts at the sender's hand or weapon (or above its
  // target) and flies towards the target, or straight ahead if there is none. Only what hits at once takes a direction.
  void LaunchPayload(std::shared_ptr<const Strike> strike, world::ITargetable* target,
                     std::optional<engine::Vector2> origin = {}, std::optional<engine::Vector2> direction = {});
  void LaunchSpreadingPayload(std::shared_ptr<const Strike> strike, world::ITargetable& target, engine::Vector2 origin,
                              SpawnedProjectilePayload::Chain chain);
  void Update();  // each frame

  // Ends what one execution of an attack keeps up by one of its payloads.
  void DestroyPayload(const Strike& strike);
  void DestroyPayloadsImmediate();  // the level is gone
  size_t Count() const { return launched.size() + payloads.size(); }

 private:
  using Payloads = std::vector<std::unique_ptr<SpawnedProjectilePayload>>;

  void Keep(std::shared_ptr<const Strike> strike, world::ITargetable* target, engine::Vector2 origin,
            SpawnedProjectilePayload::Chain chain);

  Payloads launched;  // since the last update; they move from the next one on
  Payloads payloads;
};

}  // namespace combat
