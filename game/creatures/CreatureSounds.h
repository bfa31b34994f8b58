#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "game/presentation/sound/MusicManager.h"
#include "game/presentation/sound/SoundName.h"

namespace model {
class CraftStuff;
class EquipmentInfo;
}  // namespace model

namespace creatures {

// The voice of a creature and the sounds of its body, by the names of their events. An empty one is silent.
class CreatureSounds : public engine::Component {
 public:
  static void Describe(engine::Description<CreatureSounds>& d);

  void AttackDefault();
  void AttackAlternative();
  void TakeDamage(const CreatureSounds& sender);  // what hits sounds as well
  void Death();
  void PlayFootSteps();
  void StopFootSteps();
  void HitFootSteps();

  // Its events are "undead_heavy_Hurt", "undead_Step" and so on, by the first of the names that content has a sound
  // for; unless content has named others.
  void SpeakAs(std::initializer_list<std::string_view> names);
  // A hero sounds like his gear. Without a weapon of his own he has the sound that he then `SpeakAs`.
  void UpdateSfx(const model::EquipmentInfo& equipment, const model::CraftStuff& stuff);
  void UseActiveItem() { RaiseEvent(useActiveItemEvent); }

  presentation::DamageSfxEnum SendSfx{}, ReceiveSfx{};

 protected:
  void RaiseEvent(const std::string& name) const;

  presentation::SoundName attackDefaultEvent, attackAlternativeEvent, attackVoiceEvent;
  presentation::SoundName deathevent, deathVoiceEvent, takeDamageVoiceEvent;
  std::string useActiveItemEvent;
  presentation::SoundName hitFootStepsEvent, playFootStepsEvent, stopFootStepsEvent;
};

}  // namespace creatures
