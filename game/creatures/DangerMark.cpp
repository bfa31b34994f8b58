#include "game/creatures/DangerMark.h"

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/combat/Attack.h"
#include "game/combat/Creature.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/hero/Player.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using combat::AttackPart;
using combat::Payload;

namespace {

constexpr float shortestWindUp = 0.95f;  // seconds; any less leaves no time to react
constexpr float strikeTime = 0.05f;      // how long the mark flashes when the attack strikes

const Payload* FirstPayload(const combat::Attack& attack) {
  for (const AttackPart& part : attack.Parts) {
    if (part.HasPayloads()) return &part.Payloads.front();
  }
  return nullptr;
}

bool IsDashOrLeap(const combat::Attack& attack) {
  const auto type = attack.Parts.front().MovementType;
  return type == AttackPart::MovementTypes::Dash || type == AttackPart::MovementTypes::Leap;
}

void Outline(const combat::Area& area, engine::FloorMark& mark) {
  mark.outer = area.Reach();
  if (const auto* sector = dynamic_cast<const combat::SectorArea*>(&area)) mark.angle = sector->ArcMeasure;
  if (const auto* strip = dynamic_cast<const combat::TrapeziumArea*>(&area))
    mark.widths = {strip->OriginWidth, strip->EndWidth};
}

}  // namespace

void DangerMark::Announce(BaseCreature& attacker, const std::shared_ptr<combat::AttackExecution>& execution,
                          engine::Vector3 aim) {
  const combat::Attack& attack = *execution->Attack;
  const Payload* payload = FirstPayload(attack);
  const float seconds = attack.DamageDelay() / attacker.Parameters().GetAttackSpeedMultiplier();
  if (!payload || seconds < shortestWindUp || &attacker == attacker.Game().Player()) return;

  // A blow hits the area around the point where projectiles would start.
  const bool isThrown = payload->Range > 0;
  const engine::Vector2 position = isThrown || IsDashOrLeap(attack)
                                       ? attacker.WorldToLocal(aim)
                                       : attacker.Attacker().GetProjectileStartPositionLocal();
  engine::Object& object = attacker.Owner();
  DangerMark* existing = object.Get<DangerMark>();
  DangerMark& mark = existing ? *existing : object.Add<DangerMark>();
  mark.Show(*attacker.CurrentRoom(), position, execution->Direction, payload->Area, seconds);
  mark.attack = execution;
  if (isThrown && attacker.CurrentTarget()) mark.followed = attacker.CurrentTarget()->Transform();
  app::App::Service<presentation::SoundHandler>().RaiseEvent("Danger_OnShow");
}

void DangerMark::Show(const world::Room& room, engine::Vector2 localPosition, engine::Vector2 direction,
                      std::shared_ptr<const combat::Area> shape, float seconds) {
  area = std::move(shape);
  position = room.LocalToWorld(localPosition);
  facing = engine::Yaw(room.DirLocalToWorld(direction));
  started = engine::Time::Now();
  windUp = seconds;
  followed = nullptr;
}

void DangerMark::Draw(engine::DrawList& list) {
  const auto age = static_cast<float>(engine::Time::Now() - started);
  if (!area || area->Reach() <= 0 || age >= windUp + strikeTime) return;
  const bool strikes = age >= windUp;
  if (!strikes && attack.expired()) return;

  static const engine::Colour red = engine::Colour::FromHex("#E2281E"), edge = engine::Colour::FromHex("#FF6A4A");
  engine::FloorMark mark{.position = followed ? followed->Position() : position,
                         .facing = facing,
                         .filled = age / windUp,
                         .centre = engine::AlphaBlendedColour(red, 0.2f),
                         .surface = engine::AlphaBlendedColour(red, 0.42f),
                         .edge = engine::AlphaBlendedColour(edge, 1),
                         .edgeWidth = 0.12f};
  if (strikes) {
    mark.centre = mark.surface = engine::AlphaBlendedColour(engine::colours::white, 0.3f);  // targets show through it
    mark.edge = engine::AlphaBlendedColour(engine::colours::white, 0.8f);
  }
  Outline(*area, mark);
  list.marks.push_back(mark);
}

}  // namespace creatures
