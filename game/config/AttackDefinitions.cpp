/*
 * Rejects an area type outside the range from Dot to Trapezium as soon as a shape is constructed.
 */
#include "game/config/AttackDefinitions.h"

#include <stdexcept>

#include "engine/core/Enumeration.h"

namespace config {

AreaShape::AreaShape(AreaTypeEnum type, const std::array<float, 3>& parameters) : Type(type), Parameters(parameters) {
  if (type >= AreaTypeEnum::Dot && type <= AreaTypeEnum::Trapezium) return;
  // A value without a name is reported by its number.
  const std::string_view name = engine::NameOf(type);
  throw std::invalid_argument(
      fmt::format("There is no area of type {}", name.empty() ? std::to_string(static_cast<int>(type)) : name));
}

}  // namespace config
