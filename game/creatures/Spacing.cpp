/*
 * Moves one creature away from another by a small step per frame, within the navmesh; the other
 * one stays put.
 */
#include "game/creatures/Spacing.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/navigation/NavData.h"
#include "game/foundation/geometry/Ground.h"

namespace creatures {

void KeepDistance(BaseCreature& creature, BaseCreature& other, float distance) {
  const engine::Vector2 offset = creature.LocalPosition() - other.LocalPosition();
  const float missing = distance - engine::Length(offset);
  const NavData* nav = NavData::Instance();
  if (missing <= 0 || !nav) return;
  constexpr float speed = 3;
  // With a frame of 0.02 s, a step is at most 0.06. If only 0.01 is missing, it is 0.01, so the
  // creature doesn't overshoot.
  const float step = std::min(missing, speed * engine::Time::Delta());
  const engine::Vector3 start = foundation::To3(creature.LocalPosition());
  const engine::Vector3 end = nav->Mesh().Slide(start, start + foundation::To3(engine::Normalized(offset) * step));
  creature.Owner().SetPosition(creature.LocalToWorld(foundation::To2(end)));
}

}  // namespace creatures
