#pragma once
#include "engine/core/OrderedMap.h"

namespace config {

// A sharpening level of a gear slot, and what reaching it costs.
struct SharpnessStep {
  int Value = 0;
  float Multiplier = 1;  // for the implicit parameter, the stat that all gear of the slot has
  int Gold = 0, Souls = 0, RequiredLevel = 0;
};

class SharpnessSteps {
 public:
  SharpnessSteps() = default;
  explicit SharpnessSteps(engine::OrderedMap<int, SharpnessStep> qualities);  // throws if there are none

  const SharpnessStep& GetStep(int level) const;  // 0 is treated as 1
  int MaxSharpness() const { return maxQualityLevel; }
  bool IsMaxSharpness(int level) const { return level >= maxQualityLevel; }
  bool IsRequiredLevel(int playerLevel, int quality) const { return playerLevel >= GetStep(quality).RequiredLevel; }

 private:
  engine::OrderedMap<int, SharpnessStep> qualities;
  int maxQualityLevel = 0;
};

}  // namespace config
