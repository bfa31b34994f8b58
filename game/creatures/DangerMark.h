#pragma once
#include <memory>

#include "engine/core/Vector.h"
#include "engine/render/components/Drawable.h"

namespace combat {
class Area;
struct AttackExecution;
}  // namespace combat
namespace world {
class Room;
}

namespace creatures {

class BaseCreature;

// Marks the floor where a monster's attack will land. The mark fills up during the wind-up and is full when the attack
// strikes. It belongs to the monster's object and disappears if the monster dies or is interrupted.
class DangerMark : public engine::Drawable {
 public:
  // Call when an attack begins; `aim` is its target in world space. The hero's attacks and quick ones get no mark.
  static void Announce(BaseCreature& attacker, const std::shared_ptr<combat::AttackExecution>& execution,
                       engine::Vector3 aim);

  void Draw(engine::DrawList& list) override;

 private:
  // Position and direction are room-local.
  void Show(const world::Room& room, engine::Vector2 position, engine::Vector2 direction,
            std::shared_ptr<const combat::Area> area, float seconds);

  std::shared_ptr<const combat::Area> area;
  engine::Vector3 position;
  float facing = 0;
  double started = 0;
  float windUp = 0;

  std::weak_ptr<const combat::AttackExecution> attack;  // expires when the attack ends
  engine::Ref<engine::Object> followed;                 // target of a homing attack, followed by the mark
};

}  // namespace creatures
