#pragma once
#include "engine/core/OrderedMap.h"

namespace config {

// How sharp the gear in a slot is, and what getting there asks for.
struct Quality {
  int Value = 0;
  float Multiplier = 1;  // of the gear's implicit value
  int Gold = 0, Souls = 0, RequiredLevel = 0;
};

class QualitiesStuff {
 public:
  QualitiesStuff() = default;
  explicit QualitiesStuff(engine::OrderedMap<int, Quality> qualities);  // throws when there is none

  const Quality& GetQuality(int level) const;  // 0 reads as 1
  int MaxQualityLevel() const { return maxQualityLevel; }
  bool IsMaxQualityLevel(int level) const { return level >= maxQualityLevel; }
  bool IsRequiredLevel(int playerLevel, int quality) const { return playerLevel >= GetQuality(quality).RequiredLevel; }

 private:
  engine::OrderedMap<int, Quality> qualities;
  int maxQualityLevel = 0;
};

}  // namespace config
