#pragma once

namespace config {

// Fire, Water and Earth are single bits, Air isn't. Elemental contains the bits of all four.
enum class DamageType { Physical = 1, Elemental = 30, Fire = 2, Water = 4, Earth = 8, Air = 22, Critical = 51 };

constexpr bool IsElemental(DamageType type) {
  return (static_cast<int>(type) & ~static_cast<int>(DamageType::Elemental)) == 0;
}

}  // namespace config
