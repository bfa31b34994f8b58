#include "game/creatures/CreatureSounds.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/model/items/CraftStuff.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/presentation/sound/SoundHandler.h"

namespace creatures {

void CreatureSounds::Describe(engine::Description<CreatureSounds>& d) {
  FIELDS(attackDefaultEvent, attackAlternativeEvent, attackVoiceEvent, deathevent, deathVoiceEvent,
         takeDamageVoiceEvent, hitFootStepsEvent, playFootStepsEvent, stopFootStepsEvent);
  OPERATIONS(HitFootSteps);
}

void CreatureSounds::RaiseEvent(const std::string& name) const {
  if (!name.empty()) app::App::Service<presentation::SoundHandler>().RaiseEvent(name);
}

void CreatureSounds::SpeakAs(std::initializer_list<std::string_view> names) {
  const auto open = [&](std::string& event, const char* what) {
    for (const std::string_view name : names) {
      const std::string wanted = fmt::format("{}_{}", name, what);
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

void CreatureSounds::UpdateSfx(const model::EquipmentInfo& equipment, const model::CraftStuff& stuff) {
  const auto worn = [&](config::GearTypeEnum type) { return equipment.Cells().at(type).Held(); };
  const auto weapon = worn(config::GearTypeEnum::Weapon), armour = worn(config::GearTypeEnum::BodyArmor);
  const auto family = weapon ? stuff.GetAttackSfx(weapon->ID) : config::AttackSfxEnum::NotAssigned;
  const bool isArmed = family != config::AttackSfxEnum::NotAssigned;
  attackDefaultEvent = isArmed ? fmt::format("{}_Attack", engine::NameOf(family)) : "";
  attackAlternativeEvent = isArmed ? fmt::format("{}_Alternative", engine::NameOf(family)) : "";
  SendSfx = weapon ? stuff.GetSendSfx(weapon->ID) : presentation::DamageSfxEnum::NoSfx;
  ReceiveSfx = armour ? stuff.GetReceiveSfx(armour->ID) : presentation::DamageSfxEnum::NoSfx;
}

void CreatureSounds::AttackDefault() {
  RaiseEvent(attackDefaultEvent);
  RaiseEvent(attackVoiceEvent);
}
void CreatureSounds::AttackAlternative() {
  RaiseEvent(attackAlternativeEvent);
  RaiseEvent(attackVoiceEvent);
}
void CreatureSounds::TakeDamage(const CreatureSounds& sender) {
  presentation::MusicManager::PlayDamageSound(sender.SendSfx, ReceiveSfx);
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
