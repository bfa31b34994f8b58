#pragma once

namespace config {

// Flags, but for Air and Critical, whose numbers are only names.
enum class DamageType { Physical = 1, Elemental = 30, Fire = 2, Water = 4, Earth = 8, Air = 22, Critical = 51 };

constexpr bool IsElemental(DamageType type) {
  return (static_cast<int>(type) & ~static_cast<int>(DamageType::Elemental)) == 0;
}

}  // namespace config
