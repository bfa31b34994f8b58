#pragma once
#include <memory>

#include "engine/core/Vector.h"
#include "engine/render/components/Drawable.h"

namespace combat {
class Area;
class Attack;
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

// Marks the floor where a monster's heavy blow will land, so that players can answer it. The mark fills up during the
// wind-up. When the blow strikes, it is full, flashes and disappears. If the monster dies or is interrupted before
// that, the mark disappears immediately. A ring under the monster shows whose blow it is.
class DangerMark : public engine::Drawable {
 public:
  // Call when a heavy blow begins. `aim` is what it is aimed at, or where a dash or leap will end, in world space.
  // `target` may be null.
  static void Announce(combat::ICombatant& attacker, std::shared_ptr<const combat::AttackExecution> blow,
                       engine::Vector3 aim, combat::ITargetable* target);

  bool IsFilling() const;  // until the blow strikes or is interrupted
  const combat::Attack& Blow() const;
  float SecondsLeft() const;  // until it strikes
  // Whether the blow would hit a body of this radius at this room-local position. A missile or a curse follows its
  // target, so nobody can step out of it.
  bool Covers(engine::Vector2 position, float radius) const;

  void Draw(engine::DrawList& list) override;

 private:
  // The blow announced last. Its monster has a single mark, which is used again for each blow.
  std::shared_ptr<const combat::AttackExecution> blow;
  engine::Ref<const world::Room> room;
  std::shared_ptr<const combat::Area> area;  // that will be hit
  engine::Vector3 position;                  // in world space, like `facing`
  float facing = 0;
  engine::Ref<foundation::IPlaceable> followed;  // if not null, the mark stays under this target instead
};

}  // namespace creatures
