/*
 * Picks the enemies that a payload jumps to after a hit, and launches a link at each. Spread
 * gathers the choices of FindNextTargets and hands each link a copy of the chain, whose own hit
 * can spread again. The copies share one list of claims, so a link sees what the others have
 * taken.
 */
#include "game/world/payloads/SpreadingChain.h"

#include <algorithm>

#include "game/app/Session.h"
#include "game/combat/ICombatant.h"
#include "game/world/payloads/AttackPayloadManager.h"
#include "game/world/rooms/Room.h"

namespace world {

using combat::Area;
using combat::CircularArea;
using combat::ITargetable;
using combat::Payload;
using combat::Strike;
using engine::Vector2;

void SpreadingChain::Spread(const std::shared_ptr<const Strike>& strike, const Area::Targets& hit, const Room& room) {
  const Payload& payload = *strike->payload;
  // With a length of 2, hits at counts 0 and 1 can launch links, and a link that carries 2 ends
  // here.
  if (!payload.jumps || jumps >= payload.jumps->chainLength) return;
  // Claimed before the search, so that under unique targeting, creatures hit together don't become
  // each other's next targets.
  claimed->insert(claimed->end(), hit.begin(), hit.end());

  // First choose all next targets, then launch the links. If two creatures choose the same target, only one link is
  // launched at it.
  struct Link {
    ITargetable* from;
    ITargetable* to;
  };
  std::vector<Link> links;
  for (ITargetable* from : hit) {
    if (!from->IsCreature()) continue;
    for (ITargetable* to : FindNextTargets(*strike, *from, room)) {
      const bool isChosen = std::ranges::find(links, to, &Link::to) != links.end();
      if (!isChosen) links.push_back({.from = from, .to = to});
    }
  }

  ++jumps;  // before the launch, because each link gets a copy of this chain and has to know how long it is
  for (const Link& link : links) {
    const Vector2 origin = room.WorldToLocal(link.from->Position());
    app::Session<AttackPayloadManager>().LaunchSpreadingPayload(strike, *link.to, origin, *this);
    claimed->push_back(link.to);
  }
}

Area::Targets SpreadingChain::FindNextTargets(const Strike& strike, const ITargetable& from, const Room& room) const {
  constexpr Vector2 anyDirection{0, 1};
  const Payload& payload = *strike.payload;
  const CircularArea nearby(payload.jumps->range);
  const Area::Targets enemies = combat::FindTargetsInReach(*strike.execution->sender, *strike.execution->attack);
  Area::Targets found = nearby.GetTargetsInside(enemies, room.WorldToLocal(from.Position()), anyDirection);

  // Filtered before the cut to the limit, so that excluded enemies don't use up places. The
  // creature itself can lie in its own circle, and must go even without unique targeting.
  std::erase_if(found, [&](ITargetable* next) {
    if (next == &from || !next->IsAvailable() || !next->IsCreature()) return true;
    return payload.isUniqueTargeting && IsClaimed(*next);
  });

  // A negative number would turn into a huge size_t, so it counts as 0.
  const auto limit = static_cast<size_t>(std::max(payload.jumps->targets, 0));
  if (found.size() > limit) found.resize(limit);
  return found;
}

bool SpreadingChain::IsClaimed(const ITargetable& target) const {
  return std::ranges::any_of(*claimed, [&](const auto& other) { return other.Get() == &target; });
}

}  // namespace world
