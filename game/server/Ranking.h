#pragma once
#include <string_view>

#include "engine/core/DateTime.h"
#include "game/server/ArenaRecord.h"

namespace server {

// The ranking of an arena season. There are no other players here, so it is filled with 200 invented heroes. They begin
// the season with half of the stars that they have at its end, and gain the others steadily.

// The ranking of the current season, with the player's hero among the invented ones.
online::SeasonDto MakeRanking(const ArenaRecord& arena, online::CharacterType hero, engine::DateTime now,
                              std::string_view language);

// The place of a hero with this many stars. They are ahead of invented heroes who have as many.
int PlaceWith(int stars, int64_t season, engine::DateTime now);

}  // namespace server
