#pragma once
#include "game/online/ArenaRecords.h"

namespace config {
struct StuffTables;
}

namespace server {

// The hero that an opponent is generated for.
struct Challenger {
  online::CharacterType Type{};
  int Level = 1;
  int Stars = 0;
};

// Generates another hero of the challenger's level; the same seed always gives the same hero. Opponents get tougher
// with the challenger's stars: a typical hero wins nine fights out of ten without stars, and every other fight with
// fifty. The opponent has no name yet.
online::ArenaBotDto MakeOpponent(const config::StuffTables& stuff, const Challenger& challenger,
                                 online::CharacterType type, int seed);

}  // namespace server
