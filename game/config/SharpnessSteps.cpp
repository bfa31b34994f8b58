/*
 * Finds the cost and gain of a sharpening step by its number, in a map filled once on
 * construction.
 */
#include "game/config/SharpnessSteps.h"

namespace config {

SharpnessSteps::SharpnessSteps(engine::OrderedMap<int, SharpnessStep> newSteps) : steps(std::move(newSteps)) {
  // Checks the member, because newSteps has already been moved from.
  if (steps.Empty()) throw std::invalid_argument("There are no steps");
  for (const auto& [sharpness, step] : steps) maxSharpness = std::max(maxSharpness, sharpness);
}

const SharpnessStep& SharpnessSteps::GetStep(int sharpness) const {
  if (sharpness == 0) sharpness = 1;
  if (const SharpnessStep* step = steps.Find(sharpness)) return *step;
  throw std::out_of_range(fmt::format("Gear can't be sharpened {} times", sharpness));
}

}  // namespace config
