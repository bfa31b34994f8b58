#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "game/world/payloads/MovingPayload.h"
#include "game/world/payloads/SpreadingChain.h"

namespace world {

// Launches the payloads of all attacks, and updates those that live on: projectiles, auras and channelled areas. A
// `combat::Payload` only defines such a payload. Each launch makes a new one, for one `combat::Strike`.
//
// A payload starts at the sender's hand or weapon or, for some skills, above its target. Positions and directions are
// in the frame of the sender's room.
class AttackPayloadManager {
 public:
  // A blow hits immediately, and everything in its area. Any other payload is launched at the target. If that is null,
  // it is launched straight ahead. `blowDirection` is where a blow strikes, if that isn't towards the target.
  void LaunchPayload(std::shared_ptr<const combat::Strike> strike, combat::ITargetable* target,
                     std::optional<engine::Vector2> blowDirection = {});
  // Launches a payload that has jumped from another target, which is at `origin`.
  void LaunchSpreadingPayload(std::shared_ptr<const combat::Strike> strike, combat::ITargetable& target,
                              engine::Vector2 origin, SpreadingChain chain);
  void Update();  // call it every frame

  // Ends the payloads of this strike that are still running.
  void DestroyPayload(const combat::Strike& strike);
  void DestroyPayloadsImmediate();  // call it when the location is unloaded
  size_t Count() const { return newPayloads.size() + payloads.size(); }

 private:
  using Payloads = std::vector<std::unique_ptr<MovingPayload>>;

  void AddPayload(std::shared_ptr<const combat::Strike> strike, combat::ITargetable* target, engine::Vector2 origin,
                  SpreadingChain chain);

  Payloads payloads;
  Payloads newPayloads;  // since the last update; separate, because payloads can launch others while they are updated
};

}  // namespace world
