/*
 * Maps what a creature does to named sound events and raises them. The names come from the
 * described fields, from SetDefaultEvents, which fills only the gaps, or from UpdateSfx, which
 * overwrites the attack sounds to suit the equipment. Impact sounds work differently: they combine
 * an effect of the striking creature with one of the creature that is hit.
 */
#include "game/creatures/CreatureSounds.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/config/ItemRecords.h"
#include "game/config/Tables.h"
#include "game/model/items/Equipment.h"
#include "game/presentation/sound/SoundHandler.h"

namespace creatures {

void CreatureSounds::Describe(engine::Description<CreatureSounds>& d) {
  FIELDS(attackDefaultEvent, attackAlternativeEvent, attackVoiceEvent, deathevent, deathVoiceEvent,
         takeDamageVoiceEvent, hitFootStepsEvent, playFootStepsEvent, stopFootStepsEvent);
  FUNCTIONS(HitFootSteps);
}

void CreatureSounds::RaiseEvent(const std::string& name) const {
  // An empty name means that the creature has no such sound, so callers needn't check.
  if (!name.empty()) app::App::Service<presentation::SoundHandler>().RaiseEvent(name);
}

void CreatureSounds::SetDefaultEvents(std::initializer_list<std::string_view> names) {
  const auto setDefault = [&](std::string& event, const char* suffix) {
    for (const std::string_view name : names) {
      const std::string candidate = fmt::format("{}_{}", name, suffix);
      // Earlier names take precedence, and an event that is already set stays. For the names "A"
      // and "B" and the suffix "Hurt", "B_Hurt" is chosen only if "A_Hurt" doesn't exist.
      if (event.empty() && presentation::SoundKind::Exists(candidate)) event = candidate;
    }
  };
  setDefault(attackDefaultEvent, "Attack");
  // Shares the suffix of the default attack, so both get the same sound unless one was set before.
  setDefault(attackAlternativeEvent, "Attack");
  setDefault(takeDamageVoiceEvent, "Hurt");
  setDefault(deathVoiceEvent, "Death");
  setDefault(deathevent, "Fall");
  setDefault(hitFootStepsEvent, "Step");
  setDefault(useActiveItemEvent, "ActiveItem");
}

void CreatureSounds::UpdateSfx(const model::Equipment& equipment, const config::Tables& tables) {
  const auto rowOf = [&](config::GearTypeEnum type) {
    const auto& worn = equipment.Cells().at(type).Held();
    // Null if nothing is worn there; the lines below then fall back to silent values.
    return worn ? &tables.equipments.At(worn->id) : nullptr;
  };
  const auto *weapon = rowOf(config::GearTypeEnum::Weapon), *armour = rowOf(config::GearTypeEnum::BodyArmor);
  const auto attackSfx = weapon ? weapon->AttackSfx : config::AttackSfxEnum::NotAssigned;
  const bool isArmed = attackSfx != config::AttackSfxEnum::NotAssigned;
  // Replaces whatever was set before. Without a weapon that has a sound, both names become empty,
  // and attacks raise only the voice event.
  attackDefaultEvent = isArmed ? fmt::format("{}_Attack", engine::NameOf(attackSfx)) : "";
  attackAlternativeEvent = isArmed ? fmt::format("{}_Alternative", engine::NameOf(attackSfx)) : "";
  sendSfx = weapon ? weapon->SendSfx : presentation::DamageSfxEnum::NoSfx;
  receiveSfx = armour ? armour->ReceiveSfx : presentation::DamageSfxEnum::NoSfx;
}

void CreatureSounds::AttackDefault() {
  RaiseEvent(attackDefaultEvent);
  RaiseEvent(attackVoiceEvent);
}
void CreatureSounds::AttackAlternative() {
  RaiseEvent(attackAlternativeEvent);
  RaiseEvent(attackVoiceEvent);
}
void CreatureSounds::TakeDamage(const CreatureSounds& sender) const {
  // The weapon of the sender and the armour of this creature together decide the sound. The voice
  // is separate, in CryOut.
  presentation::GameSounds::PlayDamageSound(sender.sendSfx, receiveSfx);
}
void CreatureSounds::CryOut() {
  RaiseEvent(takeDamageVoiceEvent);
}
void CreatureSounds::Death() {
  RaiseEvent(deathevent);
  RaiseEvent(deathVoiceEvent);
}
void CreatureSounds::PlayFootSteps() {
  RaiseEvent(playFootStepsEvent);
}
void CreatureSounds::StopFootSteps() {
  RaiseEvent(stopFootStepsEvent);
}
void CreatureSounds::HitFootSteps() {
  RaiseEvent(hitFootStepsEvent);
}

}  // namespace creatures
