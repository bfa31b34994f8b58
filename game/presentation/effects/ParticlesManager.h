#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/scene/Component.h"
#include "game/presentation/effects/ParticlesControl.h"

namespace assets {
class ResourceManager;
}

namespace presentation {

// What tells an elite monster from its kind, laid over its body.
struct EliteMaterial {
  engine::Colour tint;  // its alpha is the share by which the own colours give way
  float glow, rim;
};

// Plays the effects of a run by their names, which are paths below Prefabs/Common, and remembers which of them are to
// be stopped later, and on whom. An empty name shows nothing; one without a template is logged once.
class ParticlesManager : public engine::Component {
 public:
  void Init(assets::ResourceManager& value) { resources = &value; }  // before that it shows nothing
  void OnUpdate() override;

  // On a creature, for a time: buffs, stuns, potions. One of each name on each target: who wants more of it asks
  // HasEffect and prolongs it.
  ParticlesControl* SpawnEffectParticleOn(engine::Object& target, const std::string& particleID, float duration,
                                          float scale = 1, engine::Rotation rotation = {});
  // Plays once, where somebody was hit.
  void SpawnParticleOnPayload(engine::Object& target, const std::string& particleID, engine::Rotation rotation);
  // The body of something that flies; its owner moves and stops it.
  ParticlesControl* SpawnProjectile(const std::string& particleID, engine::Vector3 position);
  // Kept on who stands in an area, until StopEffectOn.
  void SpawnParticleOnContinuousPayload(engine::Object& sender, engine::Object& target, const std::string& particleID,
                                        engine::Rotation rotation);
  // What an attack shows on who carries it out, until StopEffectOn. A continuous effect needs a part that lasts.
  void SpawnAttackPathParticle(engine::Object& attacker, const std::string& particleID, bool isContinuous);

  bool HasEffect(const engine::Object& target, const std::string& particleID) const;
  // Lengthens an effect that would end before.
  void UpdateEffectEndTime(const engine::Object& target, const std::string& particleID, double endTime);
  void StopEffectOn(const engine::Object& target, const std::string& particleID);  // it fades
  void StopAllEffectsOn(const engine::Object& target, bool immediately);
  size_t Count() const { return effects.size(); }

  // A pack of elites shares one. It is worn until the body is gone; of several the last one is seen.
  static const EliteMaterial& GetRandomEliteMonsterMaterial();
  void AddMaterialOnCreature(engine::Object& creature, const EliteMaterial& material, float scale);
  void RemoveLastMaterialFromCreature(engine::Object& creature);

 private:
  struct Effect {
    engine::Ref<engine::Object> target;
    std::string particleID;
    engine::Ref<ParticlesControl> particle;
    double endTime;
  };

  ParticlesControl* Take(const std::string& particleID);
  void Track(engine::Object& target, const std::string& particleID, ParticlesControl& particle, double endTime);
  template <class Matches>
  void StopWhere(Matches matches, bool immediately);

  assets::ResourceManager* resources = nullptr;
  std::vector<Effect> effects;
  std::set<std::string> missing;
};

}  // namespace presentation
