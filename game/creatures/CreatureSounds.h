#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "game/presentation/sound/GameSounds.h"
#include "game/presentation/sound/SoundName.h"

namespace config {
struct Tables;
}
namespace model {
class Equipment;
}

namespace creatures {

// A creature's voice and body sounds, as names of sound events. An empty name is silent.
class CreatureSounds : public engine::Component {
 public:
  static void Describe(engine::Description<CreatureSounds>& d);

  void AttackDefault();
  void AttackAlternative();
  void TakeDamage(const CreatureSounds& sender) const;  // the attacker's weapon hits the body
  void CryOut();
  void Death();
  void PlayFootSteps();
  void StopFootSteps();
  void HitFootSteps();  // a single step

  // Fills in the events that content left empty, such as "undead_heavy_Hurt" or "undead_Step". Each event takes the
  // first of the names that has such a sound.
  void SetDefaultEvents(std::initializer_list<std::string_view> names);
  // Sets a hero's sounds by their gear. Without a weapon, the attack sounds are left for `SetDefaultEvents` to fill in.
  void UpdateSfx(const model::Equipment& equipment, const config::Tables& tables);
  void DrinkPotion() { RaiseEvent(useActiveItemEvent); }

  presentation::DamageSfxEnum sendSfx{}, receiveSfx{};  // materials of its weapon and its body, for `TakeDamage`

 protected:
  void RaiseEvent(const std::string& name) const;

  presentation::SoundName attackDefaultEvent, attackAlternativeEvent, attackVoiceEvent;
  presentation::SoundName deathevent, deathVoiceEvent, takeDamageVoiceEvent;
  std::string useActiveItemEvent;
  presentation::SoundName hitFootStepsEvent, playFootStepsEvent, stopFootStepsEvent;
};

}  // namespace creatures
