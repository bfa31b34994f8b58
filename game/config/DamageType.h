#pragma once

namespace config {

// Flags, except for Air and Critical, whose values are just identifiers.
enum class DamageType { Physical = 1, Elemental = 30, Fire = 2, Water = 4, Earth = 8, Air = 22, Critical = 51 };

constexpr bool IsElemental(DamageType type) {
  return (static_cast<int>(type) & ~static_cast<int>(DamageType::Elemental)) == 0;
}

}  // namespace config
