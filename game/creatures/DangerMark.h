#pragma once
#include <memory>

#include "engine/core/Vector.h"
#include "engine/render/components/Drawable.h"

namespace combat {
class Area;
struct AttackExecution;
struct ICombatant;
struct ITargetable;
}  // namespace combat
namespace foundation {
struct IPlaceable;
}
namespace world {
class Room;
}
namespace creatures {

// Marks the floor where a monster's attack will land, so that players can see it coming. The mark fills up during the
// wind-up. When the attack strikes, it is full, flashes and disappears. If the monster dies or is interrupted before
// that, the mark disappears immediately.
//
// Heavy blows have a bright mark, because players should answer them. All other attacks have a faint one.
class DangerMark : public engine::Drawable {
 public:
  // Call when an attack begins. Shows a mark if there is time to react. `windUp` is how many seconds are left until it
  // strikes. `aim` is what it is aimed at, or where a dash or leap will end, in world space. `target` may be null.
  static void Announce(combat::ICombatant& attacker, const std::shared_ptr<combat::AttackExecution>& execution,
                       float windUp, engine::Vector3 aim, combat::ITargetable* target);

  bool AnnouncesHeavyBlow() const;  // until the blow strikes or is interrupted
  float SecondsLeft() const;        // until it strikes
  // Whether the attack would hit a body with this position, in the frame of the room, and this radius.
  bool Covers(engine::Vector2 position, float radius) const;

  void Draw(engine::DrawList& list) override;

 private:
  // The attack announced last. Its monster has a single mark, which is used again for each attack.
  std::weak_ptr<const combat::AttackExecution> attack;  // expires when the attack is over
  bool isHeavyBlow = false;
  double started = 0;
  float windUp = 0;  // seconds until it strikes

  engine::Ref<const world::Room> room;
  std::shared_ptr<const combat::Area> area;  // that will be hit; null before the first attack
  engine::Vector3 position;
  float facing = 0;
  engine::Ref<foundation::IPlaceable> followed;  // if not null, the mark stays under this target instead
};

}  // namespace creatures
