#pragma once
#include "engine/core/Enumeration.h"

namespace config {

// Flags, because an item can be for several classes or sexes.
enum class PlayerClass { Any = 7, Dwarf = 1, Drow = 2, Technomage = 4 };
enum class PlayerSex { Unisex = 3, Male = 1, Female = 2 };
// Only `Available` heroes can be played. `ComingSoon` is another name for `Any`.
enum class PlayerAvailability { Any = 3, Available = 1, NotAvailable = 2, ComingSoon = 3 };

constexpr bool Includes(PlayerClass flags, PlayerClass value) {
  return (static_cast<int>(flags) & static_cast<int>(value)) == static_cast<int>(value);
}
constexpr bool Includes(PlayerSex flags, PlayerSex value) {
  return (static_cast<int>(flags) & static_cast<int>(value)) == static_cast<int>(value);
}

}  // namespace config

template <>
struct engine::MemberTable<config::PlayerAvailability> {
  using enum config::PlayerAvailability;
  static constexpr Member<config::PlayerAvailability> members[] = {
      {"Available", Available}, {"NotAvailable", NotAvailable}, {"Any", Any}, {"ComingSoon", ComingSoon}};
};
