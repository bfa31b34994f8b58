#pragma once
#include "engine/core/OrderedMap.h"

namespace config {

// Players sharpen a slot of their equipment step by step. This is what a step costs, and what the slot gains.
struct SharpnessStep {
  float multiplier = 1;  // for the implicit parameter, the stat that all gear of the slot has
  int gold = 0, souls = 0, requiredLevel = 0;
};

class SharpnessSteps {
 public:
  SharpnessSteps() = default;
  explicit SharpnessSteps(engine::OrderedMap<int, SharpnessStep> steps);  // throws if there are none

  const SharpnessStep& GetStep(int sharpness) const;  // 0 is treated as 1
  int MaxSharpness() const { return maxSharpness; }
  bool IsMaxSharpness(int sharpness) const { return sharpness >= maxSharpness; }
  bool IsRequiredLevel(int heroLevel, int sharpness) const { return heroLevel >= GetStep(sharpness).requiredLevel; }

 private:
  engine::OrderedMap<int, SharpnessStep> steps;
  int maxSharpness = 0;
};

}  // namespace config
