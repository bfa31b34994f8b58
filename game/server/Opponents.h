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

// Generates an opponent for the arena: another hero of the challenger's level, in typical gear for that level. The same
// seed always gives the same opponent. It has no name yet.
//
// The more stars the challenger has, the more endurance the opponent has.
online::ArenaBotDto MakeOpponent(const config::StuffTables& stuff, const Challenger& challenger,
                                 online::CharacterType type, int seed);

}  // namespace server
