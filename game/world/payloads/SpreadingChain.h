#pragma once
#include <memory>
#include <vector>

#include "game/combat/Attack.h"

namespace world {

class Room;

// Lets a payload such as a lightning bolt jump from each target to other enemies nearby.
//
// Each jump is a payload of its own, a link of the chain. When a link hits, it calls Spread, which launches the next
// links. Example: a bolt with a chain length of 2 hits a troll. It jumps to an orc, and from there to a goblin, where
// it ends.
//
// Links claim their targets as soon as they are launched. If the payload may hit nobody twice (`isUniqueTargeting`),
// later links don't go for a claimed enemy.
class SpreadingChain {
 public:
  // Launches links from every creature that was hit. Does nothing if the payload doesn't spread, or if the chain has
  // reached its full length. `room` is that of the hit.
  void Spread(const std::shared_ptr<const combat::Strike>& strike, const combat::Area::Targets& hit, const Room& room);

  // Whether a link of this chain has hit the target, or is on its way to it.
  bool IsClaimed(const combat::ITargetable& target) const;

 private:
  using TargetRefs = std::vector<engine::Ref<combat::ITargetable>>;

  combat::Area::Targets FindNextTargets(const combat::Strike& strike, const combat::ITargetable& from,
                                        const Room& room) const;

  // Each link has its own copy of this class. The copies count their jumps separately, but share the claimed targets.
  int jumps = 0;
  std::shared_ptr<TargetRefs> claimed = std::make_shared<TargetRefs>();
};

}  // namespace world
