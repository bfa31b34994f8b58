#pragma once
#include <memory>
#include <vector>

#include "game/combat/Attack.h"

namespace world {
class Room;
}

namespace combat {

// Lets a payload such as a lightning bolt jump from each target to other enemies nearby.
//
// Each jump is a payload of its own, a link of the chain, and has its own copy of this class. When a link hits, it
// calls Spread, which launches the next links. All links of a chain share the list of targets that the chain has
// touched.
class SpreadingChain {
 public:
  // Launches links from every creature that was hit. Does nothing if the payload doesn't spread, or if the chain has
  // reached its full length. `room` is that of the hit.
  void Spread(const std::shared_ptr<const Strike>& strike, const Area::Targets& hit, const world::Room& room);

  // Whether a link has hit the target, or is on its way to it.
  bool HasTouched(const world::ITargetable& target) const;

 private:
  Area::Targets FindNextTargets(const Strike& strike, const world::ITargetable& from, const world::Room& room) const;

  int jumps = 0;  // from the first target to the one of this link
  std::shared_ptr<std::vector<engine::Ref<world::ITargetable>>> touched =
      std::make_shared<std::vector<engine::Ref<world::ITargetable>>>();
};

}  // namespace combat
