#pragma once
#include <memory>

#include "engine/core/Vector.h"
#include "engine/render/seen/Drawn.h"

namespace combat {
class Area;
struct AttackExecution;
}  // namespace combat
namespace world {
class Room;
}

namespace creatures {

class BaseCreature;

// Shows on the floor where a monster's blow will fall. It fills while the monster winds up, and is full when the blow
// strikes. It belongs to the monster's object: who dies or is interrupted threatens nobody.
class DangerMark : public engine::Drawn {
 public:
  // For an attack that begins now; `aim` is where it leads, in the world. The hero's, and quick ones, have no mark.
  static void Announce(BaseCreature& attacker, const std::shared_ptr<combat::AttackExecution>& execution,
                       engine::Vector3 aim);

  // Place and direction are in the room's frame.
  void Show(const world::Room& room, engine::Vector2 place, engine::Vector2 direction,
            std::shared_ptr<const combat::Area> area, float seconds);
  void Draw(engine::DrawList& list) override;

 private:
  bool IsCalledOff() const { return isBlow && blow.expired(); }

  std::shared_ptr<const combat::Area> area;
  engine::Vector3 place;
  float facing = 0;
  double started = 0;
  float windUp = 0;

  bool isBlow = false;
  std::weak_ptr<const combat::AttackExecution> blow;  // lives until its attack ends
  engine::Ref<engine::Object> followed;               // by a blow that finds its target wherever that runs
};

}  // namespace creatures
