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

using combat::AttackPart;
using combat::Payload;

namespace {

constexpr float flashTime = 0.05f;  // seconds, from the strike on

const Payload& FirstPayload(const combat::Attack& attack) {
  return std::ranges::find_if(attack.parts, &AttackPart::HasPayloads)->payloads.front();
}

bool IsThrown(const Payload& payload) {
  return payload.range > 0;
}

// The middle of the area that will be hit, room-local: where something is thrown to, where the attacker lands after a
// dash or leap, or else around the attacker's weapon.
engine::Vector2 FindCentre(combat::ICombatant& attacker, const combat::Attack& attack, const Payload& payload,
                           engine::Vector3 aim) {
  const bool isAtAim = IsThrown(payload) || attack.parts.front().IsFlight();
  return attacker.WorldToLocal(isAtAim ? aim : attacker.ProjectileStart());
}

void Outline(const combat::Area& area, engine::FloorMark& mark) {
  mark.outerRadius = area.Reach();
  if (const auto* sector = dynamic_cast<const combat::SectorArea*>(&area)) mark.angle = sector->arcMeasure;
  if (const auto* strip = dynamic_cast<const combat::TrapeziumArea*>(&area))
    mark.stripWidths = {strip->originWidth, strip->endWidth};
}

}  // namespace

void DangerMark::Announce(combat::ICombatant& attacker, std::shared_ptr<const combat::AttackExecution> newBlow,
                          engine::Vector3 aim, combat::ITargetable* target) {
  engine::Object& object = attacker.Transform();
  DangerMark* existing = object.Get<DangerMark>();
  DangerMark& mark = existing ? *existing : object.Add<DangerMark>();
  const combat::Attack& attack = *newBlow->attack;
  const Payload& payload = FirstPayload(attack);
  mark.room = world::RoomOf(attacker);
  mark.area = payload.area;
  mark.position = mark.room->LocalToWorld(FindCentre(attacker, attack, payload, aim));
  mark.facing = engine::Yaw(mark.room->DirLocalToWorld(newBlow->direction));
  mark.followed = nullptr;
  if (IsThrown(payload)) mark.followed = target;
  mark.blow = std::move(newBlow);

  app::App::Service<presentation::SoundHandler>().RaiseEvent("Danger_OnShow");
}

bool DangerMark::IsFilling() const {
  return blow && !blow->isOver && SecondsLeft() > 0;
}

const combat::Attack& DangerMark::Blow() const {
  return *blow->attack;
}

float DangerMark::SecondsLeft() const {
  return blow->TimeToStrike();
}

bool DangerMark::Covers(engine::Vector2 body, float radius) const {
  if (!blow || !room) return false;
  return followed || area->Touches({body, radius}, room->WorldToLocal(position), blow->direction);
}

void DangerMark::Draw(engine::DrawList& list) {
  const bool isVisible = room && !blow->isOver && SecondsLeft() > -flashTime;
  if (!isVisible) return;

  // To some players, red floors look like all others. So the edge is nearly white.
  const engine::Colour colour = blow->attack->markColour, edge = engine::Lerp(colour, engine::colours::white, 0.75f);
  // Local positions are on the floor, even if the target is in mid-leap.
  engine::FloorMark floor{.position = followed ? followed->LocalToWorld(followed->LocalPosition()) : position,
                          .facing = facing,
                          .filled = 1 - SecondsLeft() / blow->attack->WindUpDuration(),
                          .startColour = engine::AlphaBlendedColour(colour, 0.3f),
                          .endColour = engine::AlphaBlendedColour(colour, 0.6f),
                          .outlineColour = engine::AlphaBlendedColour(edge, 1),
                          .outlineWidth = 0.16f};
  const bool strikes = SecondsLeft() <= 0;
  if (strikes) {
    const engine::Colour white = engine::colours::white;
    floor.startColour = floor.endColour = engine::AlphaBlendedColour(white, 0.3f);  // targets show through it
    floor.outlineColour = engine::AlphaBlendedColour(white, 0.8f);
  }
  Outline(*area, floor);

  combat::ICombatant& attacker = *blow->sender;
  const float ringRadius = attacker.Radius() + 0.35f;
  const engine::FloorMark ring{.position = attacker.LocalToWorld(attacker.LocalPosition()),
                               .innerRadius = ringRadius - 0.16f,
                               .outerRadius = ringRadius,
                               .startColour = engine::AlphaBlendedColour(colour, 1),
                               .endColour = engine::AlphaBlendedColour(colour, 1)};
  for (const engine::FloorMark& shape : {floor, ring}) {
    for (const engine::FloorMark& tile : world::TilesOf(shape, *room)) list.marks.push_back(tile);
  }
}

}  // namespace creatures
