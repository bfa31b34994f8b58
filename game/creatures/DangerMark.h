#pragma once
#include <memory>

#include "engine/core/Vector.h"
#include "engine/render/components/Drawable.h"

namespace combat {
class Attack;
struct AttackExecution;
struct ICombatant;
struct ITargetable;
}  // namespace combat
namespace engine {
struct FloorMark;
}
namespace foundation {
struct IPlaceable;
}
namespace world {
class Room;
}
namespace creatures {

// Marks the floor where a monster's heavy blow will land, so that players can answer it. A ring under the monster shows
// whose blow it is.
//
// The mark fills up until the monster strikes. Then it flashes and disappears. If the monster dies or is interrupted
// before that, the mark disappears immediately.
//
// Most marks stay where they are, so the hero can leap off them. But missiles and curses follow the hero, and so do
// their marks.
class DangerMark : public engine::Drawable {
 public:
  // Call it when a heavy blow begins. `aim` is what it is aimed at, or where a dash or leap will end, in world space.
  // `target` may be null. Each monster has a single mark, which is used again for each blow.
  static void Announce(combat::ICombatant& attacker, std::shared_ptr<const combat::AttackExecution> blow,
                       engine::Vector3 aim, combat::ITargetable* target);

  const combat::Attack& Blow() const;
  bool IsFilling() const;  // until the monster strikes or is interrupted, or until whoever it follows leaves the room
  float SecondsLeft() const;                                  // until it strikes
  bool Covers(engine::Vector2 position, float radius) const;  // whether it would hit this body; room-local

  void Draw(engine::DrawList& list) override;

 private:
  bool IsOver() const;
  engine::FloorMark ShapeOnFloor() const;
  engine::FloorMark RingUnderAttacker() const;

  std::shared_ptr<const combat::AttackExecution> execution;  // of the latest blow
  engine::Ref<const world::Room> room;
  engine::Vector2 centre;                        // of the area that will be hit, room-local
  engine::Ref<foundation::IPlaceable> followed;  // null if the mark stays where it is
};

}  // namespace creatures
