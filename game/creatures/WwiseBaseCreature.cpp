#include "game/creatures/WwiseBaseCreature.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/presentation/SoundHandler.h"

namespace creatures {

void WwiseBaseCreature::Describe(engine::Description<WwiseBaseCreature>& d) {
  d.Field("attackDefaultEvent", &WwiseBaseCreature::attackDefaultEvent);
  d.Field("attackAlternativeEvent", &WwiseBaseCreature::attackAlternativeEvent);
  d.Field("attackVoiceEvent", &WwiseBaseCreature::attackVoiceEvent);
  d.Field("deathevent", &WwiseBaseCreature::deathevent);
  d.Field("deathVoiceEvent", &WwiseBaseCreature::deathVoiceEvent);
  d.Field("takeDamageVoiceEvent", &WwiseBaseCreature::takeDamageVoiceEvent);
  d.Field("hitFootStepsEvent", &WwiseBaseCreature::hitFootStepsEvent);
  d.Field("playFootStepsEvent", &WwiseBaseCreature::playFootStepsEvent);
  d.Field("stopFootStepsEvent", &WwiseBaseCreature::stopFootStepsEvent);
  d.Operation("HitFootSteps", &WwiseBaseCreature::HitFootSteps);
}

void WwiseBaseCreature::RaiseEvent(const std::string& name) const {
  if (!name.empty()) app::App::Sound().RaiseEvent(name);
}

void WwiseBaseCreature::AttackDefaut() {
  RaiseEvent(attackDefaultEvent);
  RaiseEvent(attackVoiceEvent);
}
void WwiseBaseCreature::AttackAlternative() {
  RaiseEvent(attackAlternativeEvent);
  RaiseEvent(attackVoiceEvent);
}
void WwiseBaseCreature::TakeDamage(const WwiseBaseCreature& sender) {
  presentation::MusicManager::PlayDamageSound(sender.SendSfx, ReceiveSfx);
  RaiseEvent(takeDamageVoiceEvent);
}
void WwiseBaseCreature::Death() {
  RaiseEvent(deathevent);
  RaiseEvent(deathVoiceEvent);
}
void WwiseBaseCreature::PlayFootSteps() {
  RaiseEvent(playFootStepsEvent);
}
void WwiseBaseCreature::StopFootSteps() {
  RaiseEvent(stopFootStepsEvent);
}
void WwiseBaseCreature::HitFootSteps() {
  RaiseEvent(hitFootStepsEvent);
}

}  // namespace creatures
