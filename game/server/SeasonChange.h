#pragma once
#include "engine/core/DateTime.h"
#include "game/server/ArenaRecord.h"

namespace server {

// Begins the current season in a hero's arena, which was last visited in another one. The hero keeps half of their
// stars.
//
// If they fought in that last season, they get crystals for their stars and for their place in the ranking. These
// prizes are added to ArenaRecord::prizes.
void ChangeSeason(ArenaRecord& arena, online::CharacterType hero, engine::DateTime now);

}  // namespace server
