/*
 * Turns what happens to a creature into sound events. The names of the events come from described
 * fields, from SpeakAs, which fills those still empty, and from UpdateSfx, which replaces the
 * attack sounds to suit the weapon. The methods for attacks, damage, death and steps then pass
 * these names to RaiseEvent. Damage is different: its sound also depends on a pair of values, one
 * from the attacker and one from the creature that is hit.
 */
#include "game/creatures/WwiseBaseCreature.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/presentation/sound/SoundHandler.h"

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
  // Unset events are normal, so they end here, before the sound service is even looked up.
  if (!name.empty()) app::App::Service<presentation::SoundHandler>().RaiseEvent(name);
}

// The order of the names is their priority. With "Heavy" before "Light", an empty death voice
// becomes "Heavy_Death" if that sound is known, or else "Light_Death" if that one is. If neither
// is known, it stays empty.
void WwiseBaseCreature::SpeakAs(std::initializer_list<std::string_view> names) {
  const auto open = [&](std::string& event, const char* what) {
    for (const std::string_view name : names) {
      const std::string wanted = fmt::format("{}_{}", name, what);
      // Once an event has a name, the remaining names and later calls leave it alone.
      if (event.empty() && presentation::SoundKind::Knows(wanted)) event = wanted;
    }
  };
  open(attackDefaultEvent, "Attack");
  open(attackAlternativeEvent, "Attack");
  open(takeDamageVoiceEvent, "Hurt");
  open(deathVoiceEvent, "Death");
  open(deathevent, "Fall");
  open(hitFootStepsEvent, "Step");
  open(useActiveItemEvent, "ActiveItem");
}

void WwiseBaseCreature::UpdateSfx(const model::EquipmentInfo& equipment, const model::CraftStuff& stuff) {
  const auto worn = [&](config::GearTypeEnum type) { return equipment.Cells().at(type).Held(); };
  const auto weapon = worn(config::GearTypeEnum::Weapon), armour = worn(config::GearTypeEnum::BodyArmor);
  const auto family = weapon ? stuff.GetAttackSfx(weapon->ID) : config::AttackSfxEnum::NotAssigned;
  // Without a weapon, or with one that has no attack family, both attack events keep their names.
  // SendSfx and ReceiveSfx, in contrast, are set anew each time, and fall back to NoSfx when the
  // gear is missing.
  if (family != config::AttackSfxEnum::NotAssigned)
    attackDefaultEvent = attackAlternativeEvent = fmt::format("{}_Attack", engine::NameOf(family));
  SendSfx = weapon ? stuff.GetSendSfx(weapon->ID) : presentation::DamageSfxEnum::NoSfx;
  ReceiveSfx = armour ? stuff.GetReceiveSfx(armour->ID) : presentation::DamageSfxEnum::NoSfx;
}

void WwiseBaseCreature::AttackDefault() {
  RaiseEvent(attackDefaultEvent);
  RaiseEvent(attackVoiceEvent);
}
void WwiseBaseCreature::AttackAlternative() {
  RaiseEvent(attackAlternativeEvent);
  RaiseEvent(attackVoiceEvent);
}
void WwiseBaseCreature::TakeDamage(const WwiseBaseCreature& sender) {
  // Combines the weapon of the sender with the armour of this creature, so the same blow can sound
  // different on another target.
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
