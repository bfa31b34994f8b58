/*
 * Defines the themes of locations as numbers, and pairs each number with a name so that themes can
 * be converted from and to text.
 */
#pragma once
#include "engine/core/Enumeration.h"

namespace config {

// What a location looks and sounds like. Only the themes in DungeonThemes.h have rooms.
enum class Theme {
  // Being -1, it makes the count start at 0 for `Mineshaft` and reach 10 for `OldMineshaft`. A
  // value-initialised `Theme{}` is thus `Mineshaft`, not `None`.
  Sound = -1,
  Mineshaft,
  MineshaftDeep,
  Plains,
  Common,
  Catacomb,
  Sewers,
  IceCave,
  EmberDelve,
  Ossuary,
  SunkenMarket,
  OldMineshaft,
  // Far above the others, so a theme added after `OldMineshaft` gets 11 and shifts no existing
  // number.
  None = 999
};

}  // namespace config

template <>
struct engine::MemberTable<config::Theme> {
  using enum config::Theme;
  // A new theme needs an entry here too.
  static constexpr Member<config::Theme> members[] = {{"Mineshaft", Mineshaft},
                                                      {"MineshaftDeep", MineshaftDeep},
                                                      {"Plains", Plains},
                                                      {"Common", Common},
                                                      {"Catacomb", Catacomb},
                                                      {"Sewers", Sewers},
                                                      {"IceCave", IceCave},
                                                      {"EmberDelve", EmberDelve},
                                                      {"Ossuary", Ossuary},
                                                      {"SunkenMarket", SunkenMarket},
                                                      {"OldMineshaft", OldMineshaft},
                                                      {"None", None},
                                                      {"Sound", Sound}};
};
