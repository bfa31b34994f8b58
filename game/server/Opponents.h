#pragma once
#include "game/online/ArenaRecords.h"

namespace config {
struct StuffTables;
}

namespace server {

// An arena fight of a hero against a generated opponent.
struct Matchup {
  online::CharacterType Hero{};
  online::CharacterType Opponent{};
  int Level = 1;  // of the opponent
  int Stars = 0;  // of the hero
};

// Generates the opponent: a hero in typical gear for their level, but tougher and with weaker attacks, so that fights
// last longer. The more stars the player's hero has, the tougher it is.
//
// The same seed always gives the same opponent. It has no name yet.
online::ArenaBotDto MakeOpponent(const config::StuffTables& stuff, Matchup matchup, int seed);

}  // namespace server
