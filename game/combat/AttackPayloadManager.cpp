/*
 * Gives the manager's functions empty bodies: launching, updating and destroying through them has
 * no effect, and no strike is kept alive.
 */
#include "game/combat/AttackPayloadManager.h"

namespace combat {

void AttackPayloadManager::LaunchPayload(std::shared_ptr<const Strike>, world::ITargetable*,
                                         std::optional<engine::Vector2>, std::optional<engine::Vector2>) {}
void AttackPayloadManager::Update() {}
void AttackPayloadManager::DestroyPayload(const Strike&) {}
void AttackPayloadManager::DestroyPayloadsImmediate() {}

}  // namespace combat
