#include "game/config/SharpnessSteps.h"

namespace config {

SharpnessSteps::SharpnessSteps(engine::OrderedMap<int, SharpnessStep> newQualities)
    : qualities(std::move(newQualities)) {
  if (qualities.Empty()) throw std::invalid_argument("There are no quality levels");
  for (const auto& [level, quality] : qualities) maxQualityLevel = std::max(maxQualityLevel, level);
}

const SharpnessStep& SharpnessSteps::GetStep(int level) const {
  if (level == 0) level = 1;
  if (const SharpnessStep* quality = qualities.Find(level)) return *quality;
  throw std::out_of_range(fmt::format("There is no quality level {}", level));
}

}  // namespace config
