#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/server/ArenaRecord.h"

namespace config {
struct Tables;
}

namespace server {

// In the arena, a hero can fight three opponents. They stay the same until the hero pays for a new set.
//
// Only the number of the set is stored. The opponents are generated from it again each time, always with the same
// result.
constexpr int opponentCount = 3;

std::vector<online::ArenaBotDto> MakeOpponentSet(const ArenaRecord& arena, online::CharacterType hero,
                                                 const config::Tables& tables, const std::string& language);

// Returns the index of an opponent in the current set; nullopt if it is from an earlier one.
std::optional<int> FindOpponent(const ArenaRecord& arena, const std::string& opponentId);

}  // namespace server
