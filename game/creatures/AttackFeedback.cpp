#include "game/creatures/AttackFeedback.h"

#include "engine/scene/Object.h"
#include "game/app/Session.h"
#include "game/creatures/CreatureSounds.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/GameSounds.h"

namespace creatures {

using combat::AttackPart;
using combat::Payload;
using presentation::GameSounds;
using presentation::ParticlesManager;

AttackFeedback::AttackFeedback(engine::Object& attacker, const combat::Attack& attack)
    : attacker(attacker), attack(attack) {}

// Plays the sound of the attack shortly before it strikes. The start would be too early: heavy monsters begin to lift
// their weapon up to a second before the strike.
void AttackFeedback::Update(float timeToStrike) {
  if (hasSounded) return;
  constexpr float swingLead = 0.15f, castLead = 0.5f;  // seconds from the start of the sound to the strike
  if (timeToStrike > (attack.IsSkill() ? castLead : swingLead)) return;

  hasSounded = true;
  if (attack.IsSkill())
    GameSounds::PlaySkillCharge(attack.sfxID);
  else if (attack.isAlternative)
    attacker.Need<CreatureSounds>().AttackAlternative();
  else
    attacker.Need<CreatureSounds>().AttackDefault();
}

void AttackFeedback::BeginPart(const AttackPart& part) {
  const bool isChanneling =
      part.HasPayloads() && part.payloads.front().durationType == Payload::DurationTypes::Channeling;
  app::Session<ParticlesManager>().PlayOnAttacker(attacker, part.casterContinuousVisualEffect, isChanneling);
  GameSounds::PlaySkillChanneling(attack.sfxID);
  auto* camera = app::FindInSession<presentation::CameraControl>();
  if (camera && part.cameraShakeForce != 0 && part.cameraShakeDuration != 0)
    camera->Shake(part.cameraShakeDelay, part.cameraShakeForce, part.cameraShakeDuration);
}

void AttackFeedback::EndPart(const AttackPart& part) {
  app::Session<ParticlesManager>().StopEffectOn(attacker, part.casterContinuousVisualEffect);
  GameSounds::StopSkillChanneling(attack.sfxID);
}

}  // namespace creatures
