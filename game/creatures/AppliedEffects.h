#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/combat/SkillEffect.h"

namespace creatures {

class BaseCreature;

// The effects that a creature is under, each for its own time. Having one already, it only has it for longer. Buffs
// change its numbers while they last, damage over time hurts it in every frame.
class AppliedEffects {
 public:
  explicit AppliedEffects(BaseCreature& creature) : creature(creature) {}

  // For its duration, or for another one.
  void Apply(std::shared_ptr<const combat::SkillEffect> effect) { Apply(effect, effect->Duration); }
  void Apply(std::shared_ptr<const combat::SkillEffect> effect, float duration);
  void Remove(const combat::SkillEffect& effect);
  void RemoveAll();  // with what is seen and heard of them

  // A look by its name; it isn't shown twice, only longer.
  void Show(const std::string& look, float duration);

  void Resolve();  // each frame: time passes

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
