#pragma once
#include "game/online/ArenaRecords.h"

namespace config {
struct Tables;
}

namespace server {

// An arena fight of a hero against a generated opponent.
struct Matchup {
  online::CharacterType Hero{};
  online::CharacterType Opponent{};
  int Level = 1;  // of the opponent
  int Stars = 0;  // of the hero
};

// Generates the opponent: a hero with random skills and typical gear for their level, but as strong as `MakeFair` says.
//
// The same seed always gives the same opponent. It has no name yet.
online::ArenaBotDto MakeOpponent(const config::Tables& tables, Matchup matchup, int seed);

}  // namespace server
