#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/presentation/effects/ParticlesControl.h"

namespace assets {
class Templates;
}

namespace presentation {

// Plays the visual effects of creatures and their attacks.
//
// An effect is named by the path of its template below Prefabs/Common, such as "effect/state/burn". The template
// decides whether the effect is instant or continuous. An instant effect, such as a splash of blood, ends by itself. A
// continuous one, such as a flame, belongs to the creature that it plays on, and the manager remembers it until it has
// to end. A creature can have each continuous effect only once.
//
// Most attacks only have some of the effects, so the functions for attacks do nothing if the name is empty. If there is
// no such template, nothing is shown, and an error is logged the first time.
class ParticlesManager : public engine::Component {
 public:
  void Init(assets::Templates& value) { templates = &value; }  // until then nothing is shown
  void OnUpdate() override;

  // Plays an effect that isn't part of an attack, such as a potion or a stun. A continuous one ends after `duration`
  // seconds; if the creature may have it already, ask HasEffect first. The scale only matters if it follows the
  // creature.
  ParticlesControl* PlayOn(engine::Object& creature, const std::string& effect, float duration = 0, float scale = 1,
                           engine::Rotation rotation = {});

  // Plays the effect of an attack on the attacker. If the attack goes on, the effect may be continuous. The attacker
  // then ends it with StopEffectOn.
  void PlayOnAttacker(engine::Object& attacker, const std::string& effect, bool isAttackGoingOn);
  // Plays the instant effect of a hit. `rotation` is the direction of the attack.
  void PlayHit(engine::Object& target, const std::string& effect, engine::Rotation rotation);
  // Plays a continuous effect as long as an attack reaches the target, if it isn't playing yet. The attacker ends it
  // with StopEffectOn.
  void PlayWhileHit(engine::Object& attacker, engine::Object& target, const std::string& effect,
                    engine::Rotation rotation);
  // Shows a projectile, which its owner moves and stops.
  ParticlesControl* SpawnProjectile(const std::string& effect, engine::Vector3 position);

  // Continuous effects that are playing
  bool HasEffect(const engine::Object& creature, const std::string& effect) const;
  // Extends the effect if it would end earlier.
  void UpdateEffectEndTime(const engine::Object& creature, const std::string& effect, double endTime);
  void StopEffectOn(const engine::Object& creature, const std::string& effect);  // fades out
  void StopAllEffectsOn(const engine::Object& creature, bool immediately);       // fades out if not immediately
  size_t Count() const { return playing.size(); }

 private:
  struct ContinuousEffect {
    engine::Ref<engine::Object> creature;
    std::string name;
    engine::Ref<ParticlesControl> particles;
    double endTime;  // infinite if somebody will stop it
  };

  ParticlesControl* GetFromPool(const std::string& effect);  // null if there is nothing to show
  template <class Condition>
  void StopEffectsIf(Condition condition, bool immediately = false);

  assets::Templates* templates = nullptr;
  std::vector<ContinuousEffect> playing;
  std::set<std::string> missing;  // names without a template
};

}  // namespace presentation
