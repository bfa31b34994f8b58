#pragma once
#include "game/online/ArenaRecords.h"

namespace config {
struct StuffTables;
}

namespace server {

// Whom an opponent is made for.
struct Challenger {
  online::CharacterType Type{};
  int Level = 1;
  int Stars = 0;
};

// Another hero of the challenger's level, the same whenever this seed is asked for. The more stars, the harder he is to
// beat: a typical hero wins nine of ten fights without a star, and every second with fifty. He has no name yet.
online::ArenaBotDto MakeOpponent(const config::StuffTables& stuff, const Challenger& challenger,
                                 online::CharacterType type, int seed);

}  // namespace server
