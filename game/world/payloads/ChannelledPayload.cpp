#include "game/world/payloads/ChannelledPayload.h"

#include <algorithm>

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/ICombatant.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/GameSounds.h"

namespace world {

using combat::Area;
using combat::ICombatant;
using combat::ITargetable;
using presentation::GameSounds;
using presentation::ParticlesManager;

ChannelledPayload::~ChannelledPayload() {
  StopEffectOn(lastTargets);
}

void ChannelledPayload::Step() {
  const ICombatant* sender = strike->execution->sender.Get();
  if (sender && sender->IsAvailable() && room && engine::Time::Now() > nextTick) Tick();
  if (!IsOver()) MovingPayload::Step();  // a target may have reflected the damage and killed the sender
}

void ChannelledPayload::Tick() {
  nextTick = engine::Time::Now() + Definition().tick;
  Area::Targets enemies = combat::FindTargetsInReach(Sender(), *strike->execution->attack);
  // The sender may have gone to another room and left the area behind.
  std::erase_if(enemies, [this](ITargetable* enemy) { return RoomOf(*enemy) != room.Get(); });
  Area::Targets inside = Definition().area->GetTargetsInside(enemies, position, facing);
  if (Definition().isUniqueTargeting) {
    std::erase_if(inside, [&](const auto& target) { return std::ranges::find(everHit, target) != everHit.end(); });
    everHit.insert(everHit.end(), inside.begin(), inside.end());
  }
  const Area::Targets hit = Hit(std::move(inside));

  // The effect lasts on each target until a tick misses it.
  TargetRefs missed = std::exchange(lastTargets, TargetRefs(hit.begin(), hit.end()));
  std::erase_if(missed,
                [&](const auto& target) { return std::ranges::find(lastTargets, target) != lastTargets.end(); });
  for (ITargetable* target : hit) ShowEffectOn(*target);
  StopEffectOn(missed);
}

void ChannelledPayload::ShowEffectOn(ITargetable& target) const {
  app::Session<ParticlesManager>().PlayWhileHit(Sender().Transform(), target.Transform(),
                                                Definition().targetContinuousVisualEffect,
                                                engine::Rotation::Look(room->DirLocalToWorld(facing)));
}

void ChannelledPayload::StopEffectOn(const TargetRefs& targets) const {
  for (const auto& target : targets) {
    if (!target) continue;
    app::Session<ParticlesManager>().StopEffectOn(target->Transform(), Definition().targetContinuousVisualEffect);
  }
}

void AuraPayload::Step() {
  ChannelledPayload::Step();
  const bool hasLostCarrier = isCarried && !Target();
  const bool isTimeUp = engine::Time::Now() > spawnedTime + Definition().duration;
  if (hasLostCarrier || isTimeUp) End();
  UpdateSound();
}

// The end of the cast stops the sound loop of the skill. So the aura starts it again, until the aura itself is over.
void AuraPayload::UpdateSound() const {
  const std::string& sound = strike->execution->attack->sfxID;
  if (IsOver())
    GameSounds::StopSkillChanneling(sound);
  else
    GameSounds::PlaySkillChanneling(sound);
}

}  // namespace world
