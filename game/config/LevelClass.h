/*
 * Numbers the location themes and ties each to its name through engine::MemberTable, so that code
 * can go between text and value. A new theme needs both an enumerator and a row in the table.
 */
#pragma once
#include "engine/core/Enumeration.h"

namespace config {

// The theme of a location: its rooms, lighting and sound. Only those in FloorThemes.h have rooms.
enum class LevelClass {
  // Starting at -1 makes Mineshaft 0, and the themes after it count up to 10 for OldMineshaft.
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
  None = 999
};

}  // namespace config

template <>
struct engine::MemberTable<config::LevelClass> {
  using enum config::LevelClass;
  // The order differs from that of the values: Sound is the lowest but comes last, so a position
  // here can't stand in for the value.
  static constexpr Member<config::LevelClass> members[] = {{"Mineshaft", Mineshaft},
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
