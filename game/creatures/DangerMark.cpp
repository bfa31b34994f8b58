/*
 * Shows where a blow will land, and answers whether a body would be hit there. `Announce` attaches
 * the mark to the attacker or reuses the one it has, and fixes its room, its centre and whom it
 * follows. From then on, the shared execution of the attack supplies the time left, the direction
 * and whether it is over, so the mark keeps no clock of its own.
 */
#include "game/creatures/DangerMark.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "game/app/App.h"
#include "game/combat/Attack.h"
#include "game/combat/ICombatant.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/world/rooms/MarkTiles.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::AlphaBlendedColour;
using engine::Colour;
using engine::FloorMark;

namespace {

// The attack must have at least one part with payloads, because the result of the search is
// dereferenced at once.
const combat::Payload& FirstPayload(const combat::Attack& attack) {
  return std::ranges::find_if(attack.parts, &combat::AttackPart::HasPayloads)->payloads.front();
}

void Fill(FloorMark& mark, Colour colour) {
  // To some players, red floors look like all others. So the edge is nearly white.
  const Colour edge = engine::Lerp(colour, engine::colours::white, 0.75f);
  mark.startColour = AlphaBlendedColour(colour, 0.3f);
  mark.endColour = AlphaBlendedColour(colour, 0.6f);
  mark.outlineColour = AlphaBlendedColour(edge, 1);
}

void Flash(FloorMark& mark) {
  const Colour white = engine::colours::white;
  mark.startColour = mark.endColour = AlphaBlendedColour(white, 0.3f);  // targets show through it
  mark.outlineColour = AlphaBlendedColour(white, 0.8f);
}

}  // namespace

void DangerMark::Announce(combat::ICombatant& attacker, std::shared_ptr<const combat::AttackExecution> blow,
                          engine::Vector3 aim, combat::ITargetable* target) {
  DangerMark* existing = attacker.Transform().Get<DangerMark>();
  DangerMark& mark = existing ? *existing : attacker.Transform().Add<DangerMark>();
  mark.execution = std::move(blow);
  mark.room = world::RoomOf(attacker);

  const bool followsTarget = FirstPayload(mark.Blow()).IsRanged();
  // Assigned for every blow, so that a reused mark doesn't go on following the target of the
  // previous one.
  mark.followed = followsTarget ? target : nullptr;
  // After a dash or leap, the monster strikes where it lands. Otherwise, it strikes from where it is.
  const bool isFlight = mark.Blow().parts.front().IsFlight();
  // Kept room-local, like the positions that `Covers` is asked about. `ShapeOnFloor` converts it
  // back to world space.
  mark.centre = attacker.WorldToLocal(followsTarget || isFlight ? aim : attacker.ProjectileStart());

  app::App::Service<presentation::SoundHandler>().RaiseEvent("Danger_OnShow");
}

const combat::Attack& DangerMark::Blow() const {
  return *execution->attack;
}

bool DangerMark::IsFilling() const {
  return !IsOver() && SecondsLeft() > 0;
}

bool DangerMark::IsOver() const {
  const bool hasTargetLeft = followed && world::RoomOf(*followed) != room.Get();  // for example by the portal
  return execution->isOver || hasTargetLeft;
}

float DangerMark::SecondsLeft() const {
  return execution->TimeToStrike();
}

bool DangerMark::Covers(engine::Vector2 position, float radius) const {
  // A mark that follows its target can't be escaped by moving, so every position counts as
  // covered.
  return followed || FirstPayload(Blow()).area->Touches({position, radius}, centre, execution->direction);
}

void DangerMark::Draw(engine::DrawList& list) {
  constexpr float flashTime = 0.05f;  // seconds
  // The time left goes below zero after the strike. At -0.03 seconds the mark flashes, and at
  // -0.05 it is gone.
  const bool isFlashing = !IsOver() && SecondsLeft() <= 0 && SecondsLeft() > -flashTime;
  const bool isVisible = IsFilling() || isFlashing;
  // This has to come before the shapes are made, since the code below dereferences the room.
  if (!isVisible || !room) return;

  FloorMark shape = ShapeOnFloor();
  if (isFlashing)
    Flash(shape);
  else
    Fill(shape, Blow().markColour);
  for (const FloorMark& mark : {shape, RingUnderAttacker()}) {
    for (const FloorMark& tile : world::TilesOf(mark, *room)) list.marks.push_back(tile);
  }
}

FloorMark DangerMark::ShapeOnFloor() const {
  const combat::Area& area = *FirstPayload(Blow()).area;
  FloorMark mark;
  // Local positions are on the floor, even if the target is in mid-leap.
  mark.position = followed ? followed->LocalToWorld(followed->LocalPosition()) : room->LocalToWorld(centre);
  mark.facing = engine::Yaw(room->DirLocalToWorld(execution->direction));
  mark.outerRadius = area.Reach();
  // Areas that are neither sectors nor strips keep the default angle and widths of `FloorMark`.
  if (const auto* sector = dynamic_cast<const combat::SectorArea*>(&area)) mark.angle = sector->arcMeasure;
  if (const auto* strip = dynamic_cast<const combat::TrapeziumArea*>(&area))
    mark.stripWidths = {strip->originWidth, strip->endWidth};
  // Grows from 0 to 1 during the wind-up. With 0.5 of 2 seconds left, it is 0.75.
  mark.filled = 1 - SecondsLeft() / Blow().WindUpDuration();
  mark.outlineWidth = 0.16f;
  return mark;
}

FloorMark DangerMark::RingUnderAttacker() const {
  combat::ICombatant& attacker = *execution->sender;
  // The ring keeps clear of the body. For a radius of 0.5, it reaches from 0.69 to 0.85.
  const float radius = attacker.Radius() + 0.35f;
  const Colour colour = AlphaBlendedColour(Blow().markColour, 1);
  return {.position = attacker.LocalToWorld(attacker.LocalPosition()),
          .innerRadius = radius - 0.16f,
          .outerRadius = radius,
          .startColour = colour,
          .endColour = colour};
}

}  // namespace creatures
