#pragma once

namespace config {

// Flags, but for Air and Critical, whose numbers are only names.
enum class DamageType { Physical = 1, Elemental = 30, Fire = 2, Water = 4, Earth = 8, Air = 22, Critical = 51 };

}  // namespace config
