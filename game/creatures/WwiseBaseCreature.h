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
class WwiseBaseCreature : public engine::Component {
 public:
  static void Describe(engine::Description<WwiseBaseCreature>& d);

  void AttackDefault();
  void AttackAlternative();
  void TakeDamage(const WwiseBaseCreature& sender);  // what hits sounds as well
  void Death();
  void PlayFootSteps();
  void StopFootSteps();
  void HitFootSteps();

  // Its events are "Heavy_Attack", "Heavy_Step" and so on, unless content has named others.
  void SpeakAs(std::string_view name);
  void UpdateSfx(const model::EquipmentInfo& equipment,
                 const model::CraftStuff& stuff);  // a hero sounds like his gear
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
