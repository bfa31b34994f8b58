#pragma once
#include "engine/core/OrderedMap.h"

namespace config {

// A sharpening level of a gear slot, and what reaching it costs.
struct Quality {
  int Value = 0;
  float Multiplier = 1;  // for the implicit parameter, the stat that all gear of the slot has
  int Gold = 0, Souls = 0, RequiredLevel = 0;
};

class QualitiesStuff {
 public:
  QualitiesStuff() = default;
  explicit QualitiesStuff(engine::OrderedMap<int, Quality> qualities);  // throws if there are none

  const Quality& GetQuality(int level) const;  // 0 is treated as 1
  int MaxQualityLevel() const { return maxQualityLevel; }
  bool IsMaxQualityLevel(int level) const { return level >= maxQualityLevel; }
  bool IsRequiredLevel(int playerLevel, int quality) const { return playerLevel >= GetQuality(quality).RequiredLevel; }

 private:
  engine::OrderedMap<int, Quality> qualities;
  int maxQualityLevel = 0;
};

}  // namespace config
