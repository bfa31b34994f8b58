#pragma once
#include "game/online/ArenaRecords.h"

namespace config {
struct Tables;
}

namespace server {

// An arena fight of a hero against a generated opponent.
struct Matchup {
  online::CharacterType hero{};
  online::CharacterType opponent{};
  int level = 1;  // of the opponent
  int stars = 0;  // of the hero
};

// Generates the opponent: a hero with random skills and typical gear for their level, but as strong as `MakeFair` says.
//
// The same seed always gives the same opponent. It has no name yet.
online::ArenaBotDto MakeOpponent(const config::Tables& tables, Matchup matchup, int seed);

}  // namespace server
