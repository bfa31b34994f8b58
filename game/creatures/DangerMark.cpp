#include "game/creatures/DangerMark.h"

#include "engine/core/Time.h"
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

constexpr float shortestWindUp = 0.95f;  // seconds; any less leaves no time to react
constexpr float flashTime = 0.05f;       // seconds, from the strike on

const Payload* FirstPayload(const combat::Attack& attack) {
  for (const AttackPart& part : attack.parts) {
    if (part.HasPayloads()) return &part.payloads.front();
  }
  return nullptr;
}

// How striking a mark is.
struct Brightness {
  float startOpacity, endOpacity;  // of the fill
  float outlineOpacity, outlineWidth;
};
constexpr Brightness bright{.startOpacity = 0.3f, .endOpacity = 0.6f, .outlineOpacity = 1, .outlineWidth = 0.16f};
constexpr Brightness faint{.startOpacity = 0.08f, .endOpacity = 0.2f, .outlineOpacity = 0.65f, .outlineWidth = 0.07f};

bool IsThrown(const Payload& payload) {
  return payload.range > 0;
}

// The middle of the area that will be hit, room-local.
engine::Vector2 FindCentre(combat::ICombatant& attacker, const combat::Attack& attack, const Payload& payload,
                           engine::Vector3 aim) {
  if (IsThrown(payload) || attack.parts.front().IsFlight()) return attacker.WorldToLocal(aim);
  return attacker.WorldToLocal(attacker.ProjectileStart());  // a blow hits around the monster's weapon
}

void Outline(const combat::Area& area, engine::FloorMark& mark) {
  mark.outerRadius = area.Reach();
  if (const auto* sector = dynamic_cast<const combat::SectorArea*>(&area)) mark.angle = sector->arcMeasure;
  if (const auto* strip = dynamic_cast<const combat::TrapeziumArea*>(&area))
    mark.stripWidths = {strip->originWidth, strip->endWidth};
}

}  // namespace

void DangerMark::Announce(combat::ICombatant& attacker, const std::shared_ptr<combat::AttackExecution>& execution,
                          float windUp, engine::Vector3 aim, combat::ITargetable* target) {
  const combat::Attack& attack = *execution->attack;
  const Payload* payload = FirstPayload(attack);
  if (!payload || windUp < shortestWindUp) return;

  engine::Object& object = attacker.Transform();
  DangerMark* existing = object.Get<DangerMark>();
  DangerMark& mark = existing ? *existing : object.Add<DangerMark>();
  mark.attack = execution;
  mark.isHeavyBlow = attack.isHeavyBlow;
  mark.started = engine::Time::Now();
  mark.windUp = windUp;

  mark.room = world::RoomOf(attacker);
  mark.area = payload->area;
  mark.position = mark.room->LocalToWorld(FindCentre(attacker, attack, *payload, aim));
  mark.facing = engine::Yaw(mark.room->DirLocalToWorld(execution->direction));
  mark.followed = nullptr;
  if (IsThrown(*payload)) mark.followed = target;

  app::App::Service<presentation::SoundHandler>().RaiseEvent("Danger_OnShow");
}

bool DangerMark::AnnouncesHeavyBlow() const {
  return isHeavyBlow && !attack.expired() && SecondsLeft() > 0;
}

float DangerMark::SecondsLeft() const {
  return static_cast<float>(started + windUp - engine::Time::Now());
}

bool DangerMark::Covers(engine::Vector2 body, float radius) const {
  const auto execution = attack.lock();
  if (!execution || !room) return false;
  return followed || area->Touches({body, radius}, room->WorldToLocal(position), execution->direction);
}

void DangerMark::Draw(engine::DrawList& list) {
  const bool hasArea = room && area && area->Reach() > 0;
  const auto age = static_cast<float>(engine::Time::Now() - started);
  const bool strikes = age >= windUp;
  const bool isOver = age >= windUp + flashTime;
  const bool isInterrupted = !strikes && attack.expired();  // after the strike, the attack may end before the flash
  if (isInterrupted) area = nullptr;                        // or it would flash as if it had struck
  if (!hasArea || isOver || isInterrupted) return;

  static const engine::Colour red = engine::Colour::FromHex("#E2281E"), redEdge = engine::Colour::FromHex("#FF6A4A"),
                              lightEdge = engine::Colour::FromHex("#FFD0B5");
  const Brightness& brightness = isHeavyBlow ? bright : faint;
  const engine::Colour& edge = isHeavyBlow ? lightEdge : redEdge;  // to some players, red floors look like all others
  // Local positions are on the floor, even if the target is in mid-leap.
  engine::FloorMark mark{.position = followed ? followed->LocalToWorld(followed->LocalPosition()) : position,
                         .facing = facing,
                         .filled = age / windUp,
                         .startColour = engine::AlphaBlendedColour(red, brightness.startOpacity),
                         .endColour = engine::AlphaBlendedColour(red, brightness.endOpacity),
                         .outlineColour = engine::AlphaBlendedColour(edge, brightness.outlineOpacity),
                         .outlineWidth = brightness.outlineWidth};
  if (strikes) {
    const engine::Colour white = engine::colours::white;
    mark.startColour = mark.endColour = engine::AlphaBlendedColour(white, 0.3f);  // targets show through it
    mark.outlineColour = engine::AlphaBlendedColour(white, 0.8f);
  }
  Outline(*area, mark);
  for (const engine::FloorMark& tile : world::TilesOf(mark, *room)) list.marks.push_back(tile);
}

}  // namespace creatures
