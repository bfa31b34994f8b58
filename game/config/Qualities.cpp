/*
 * Looks up quality levels in a map that the constructor requires to be filled, and finds the
 * highest level once, there.
 */
#include "game/config/Qualities.h"

namespace config {

QualitiesStuff::QualitiesStuff(engine::OrderedMap<int, Quality> newQualities) : qualities(std::move(newQualities)) {
  if (qualities.Empty()) throw std::invalid_argument("There are no quality levels");
  for (const auto& [level, quality] : qualities) maxQualityLevel = std::max(maxQualityLevel, level);
}

const Quality& QualitiesStuff::GetQuality(int level) const {
  // Level 0 shares the entry of level 1, so an entry with key 0 is never returned.
  if (level == 0) level = 1;
  if (const Quality* quality = qualities.Find(level)) return *quality;
  throw std::out_of_range(fmt::format("There is no quality level {}", level));
}

}  // namespace config
