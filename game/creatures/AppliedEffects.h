#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/combat/SkillEffect.h"

namespace creatures {

class BaseCreature;

// Status effects on a creature, each with its own end time. Reapplying an active effect only resets that time. Buffs
// change the creature's stats while they last; damage over time hurts it every frame.
class AppliedEffects {
 public:
  explicit AppliedEffects(BaseCreature& creature) : creature(creature) {}

  // If no duration is given, the effect lasts for its own `duration`.
  void Apply(std::shared_ptr<const combat::SkillEffect> effect) { Apply(effect, effect->duration); }
  void Apply(std::shared_ptr<const combat::SkillEffect> effect, float duration);
  void Remove(const combat::SkillEffect& effect);
  void RemoveAll();  // also stops their visuals and sounds

  // Shows a visual effect by name. If it is already showing, this can only extend it.
  void Show(const std::string& visualEffect, float duration);

  void Resolve();  // call every frame

  bool Has(const combat::SkillEffect& effect) const;
  size_t Count() const { return applied.size(); }

 private:
  struct Applied {
    std::shared_ptr<const combat::SkillEffect> effect;
    double end = 0;
  };
  void RemoveAt(size_t index);

  BaseCreature& creature;
  std::vector<Applied> applied;
};

}  // namespace creatures
