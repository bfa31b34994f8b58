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

// Plays the visual effects of creatures and their attacks. An effect is named by the path of its template below
// Prefabs/Common. If there is no such template, nothing is shown, and the first time an error is logged.
//
// Instant effects end by themselves, and the manager forgets them immediately. It remembers each continuous effect,
// together with the creature it was played for, until its time is up or somebody stops it. A creature can have each of
// them only once. What ends how is up to the template; see ParticlesControl.
class ParticlesManager : public engine::Component {
 public:
  void Init(assets::ResourceManager& value) { resources = &value; }  // until then nothing is shown
  void OnUpdate() override;

  // Buffs, stuns, potions, blood: everything that happens to a creature, apart from the hits below. A continuous effect
  // ends after `duration` seconds. If the creature has it already, call UpdateEffectEndTime instead. The scale only
  // affects effects that follow the creature. The name can't be empty.
  ParticlesControl* SpawnEffectParticleOn(engine::Object& target, const std::string& particleID, float duration,
                                          float scale = 1, engine::Rotation rotation = {});

  // The effects of an attack. Any of these names can be empty, as most attacks only have some of the effects.
  //
  // On the attacker. The effect may only be continuous if this part of the attack is, too. End it with StopEffectOn.
  void SpawnAttackPathParticle(engine::Object& attacker, const std::string& particleID, bool isContinuous);
  // The body of a projectile, which its owner moves and stops.
  ParticlesControl* SpawnProjectile(const std::string& particleID, engine::Vector3 position);
  // On a creature that was hit. The effect must be instant. The rotation is that of the hit.
  void SpawnParticleOnPayload(engine::Object& target, const std::string& particleID, engine::Rotation rotation);
  // On a creature that remains in an area of effect. The effect must be continuous. Does nothing if the creature has it
  // already. End it with StopEffectOn when the creature leaves.
  void SpawnParticleOnContinuousPayload(engine::Object& sender, engine::Object& target, const std::string& particleID,
                                        engine::Rotation rotation);

  // Continuous effects that are playing. They belong to the creature that they were played for.
  bool HasEffect(const engine::Object& target, const std::string& particleID) const;
  // Extends the effect if it would end earlier.
  void UpdateEffectEndTime(const engine::Object& target, const std::string& particleID, double endTime);
  void StopEffectOn(const engine::Object& target, const std::string& particleID);  // fades out
  void StopAllEffectsOn(const engine::Object& target, bool immediately);           // fades out if not immediately
  size_t Count() const { return effects.size(); }

  // Elite monsters are tinted and have a ring on the ground. All in a pack share one material.
  static const EliteMaterial& GetRandomEliteMonsterMaterial();
  void AddMaterialOnCreature(engine::Object& creature, const EliteMaterial& material, float ringScale);
  void RemoveLastMaterialFromCreature(engine::Object& creature);  // makes it look like a normal monster again

 private:
  struct ContinuousEffect {
    engine::Ref<engine::Object> target;
    std::string particleID;
    engine::Ref<ParticlesControl> particle;
    double endTime;  // infinite if somebody will stop it
  };

  ParticlesControl* GetFromPool(const std::string& particleID);  // null if there is nothing to show
  template <class Condition>
  void StopEffectsIf(Condition condition, bool immediately = false);

  assets::ResourceManager* resources = nullptr;
  std::vector<ContinuousEffect> effects;
  std::set<std::string> missing;  // names without a template
};

}  // namespace presentation
