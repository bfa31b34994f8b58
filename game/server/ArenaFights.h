#pragma once
#include "game/server/ArenaRecord.h"

namespace server {

// Counts the fights of a hero in the arena. The game reports the beginning and the end of each fight. The beginning
// costs a token. At the end, a victory adds a star, and a defeat removes one. If the fight was cancelled, the hero gets
// the token back.
//
// Opponents are given by their index.

void BeginFight(ArenaRecord& arena, int opponent);

// Call this when the game is back in the arena. If the end of a fight hasn't been reported by then, the hero has lost.
void GiveUpFight(ArenaRecord& arena);

// Returns false if the result doesn't count, because the hero has already beaten this opponent, or is fighting another
// one by now.
bool EndFight(ArenaRecord& arena, int opponent, online::ArenaFightResultEnum result);

}  // namespace server
