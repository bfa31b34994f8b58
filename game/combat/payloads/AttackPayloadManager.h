#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "game/combat/payloads/SpawnedProjectilePayload.h"

namespace combat {

// Launches the payloads of all attacks, and updates those that live on: projectiles, auras and channelled areas.
class AttackPayloadManager {
 public:
  // Positions and directions are in the frame of the sender's room. By default, a payload starts at the sender's hand
  // or weapon (or above its target) and flies towards the target or, without one, straight ahead. Only instant payloads
  // use `direction`.
  void LaunchPayload(std::shared_ptr<const Strike> strike, world::ITargetable* target,
                     std::optional<engine::Vector2> origin = {}, std::optional<engine::Vector2> direction = {});
  void LaunchSpreadingPayload(std::shared_ptr<const Strike> strike, world::ITargetable& target, engine::Vector2 origin,
                              SpreadingChain chain);
  void Update();  // call it every frame

  // Ends the payloads of this strike that are still running.
  void DestroyPayload(const Strike& strike);
  void DestroyPayloadsImmediate();  // call it when the level is unloaded
  size_t Count() const { return launched.size() + payloads.size(); }

 private:
  using Payloads = std::vector<std::unique_ptr<SpawnedProjectilePayload>>;

  void AddPayload(std::shared_ptr<const Strike> strike, world::ITargetable* target, engine::Vector2 origin,
                  SpreadingChain chain);

  Payloads launched;  // since the last update; the next one moves them for the first time
  Payloads payloads;
};

}  // namespace combat
