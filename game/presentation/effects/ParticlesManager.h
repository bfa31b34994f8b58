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

// Applied to the body of an elite monster, to distinguish it from normal ones.
struct EliteMaterial {
  engine::Colour tint;  // alpha is how much it replaces the body's own colours
  float glow, rim;      // as in engine::Look
};

// Plays visual effects by name, which is their path below Prefabs/Common, and keeps track of those that must be stopped
// later. An empty name shows nothing; a missing template is logged once.
class ParticlesManager : public engine::Component {
 public:
  void Init(assets::ResourceManager& value) { resources = &value; }  // until then nothing is shown
  void OnUpdate() override;

  // Plays on a creature for a limited time: buffs, stuns, potions. A target can have each effect only once, so check
  // HasEffect first and extend the effect with UpdateEffectEndTime.
  ParticlesControl* SpawnEffectParticleOn(engine::Object& target, const std::string& particleID, float duration,
                                          float scale = 1, engine::Rotation rotation = {});
  // Plays once, on a creature that was hit.
  void SpawnParticleOnPayload(engine::Object& target, const std::string& particleID, engine::Rotation rotation);
  // The body of a projectile, which its owner moves and stops.
  ParticlesControl* SpawnProjectile(const std::string& particleID, engine::Vector3 position);
  // Stays on a creature inside an area of effect until StopEffectOn.
  void SpawnParticleOnContinuousPayload(engine::Object& sender, engine::Object& target, const std::string& particleID,
                                        engine::Rotation rotation);
  // Shown on the attacker until StopEffectOn. A continuous effect needs a continuous part of an attack.
  void SpawnAttackPathParticle(engine::Object& attacker, const std::string& particleID, bool isContinuous);

  bool HasEffect(const engine::Object& target, const std::string& particleID) const;
  // Extends the effect if it would end earlier.
  void UpdateEffectEndTime(const engine::Object& target, const std::string& particleID, double endTime);
  void StopEffectOn(const engine::Object& target, const std::string& particleID);  // fades out
  void StopAllEffectsOn(const engine::Object& target, bool immediately);
  size_t Count() const { return effects.size(); }

  // A pack of elites shares one material. It stays on the body until removed; a later one replaces it.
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

  ParticlesControl* GetFromPool(const std::string& particleID);
  void Track(engine::Object& target, const std::string& particleID, ParticlesControl& particle, double endTime);
  template <class Matches>
  void StopWhere(Matches matches, bool immediately = false);

  assets::ResourceManager* resources = nullptr;
  std::vector<Effect> effects;
  std::set<std::string> missing;
};

}  // namespace presentation
