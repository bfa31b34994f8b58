#pragma once
#include "game/server/ArenaRecord.h"

namespace config {
struct Tables;
}

namespace server {

// Call this once after each fight in the arena, when its result has been counted. The hero gets gold and a crystal for
// a victory, and more crystals when they enter a league for the first time in this season. To recognise the first time,
// this also updates `mostStars`.
//
// `fightId` is unique. It becomes part of the ids of the rewards.
online::FightRewardDto TakeFightReward(ArenaRecord& arena, online::ArenaFightResultEnum result,
                                       const std::string& fightId, const config::Tables& tables);

}  // namespace server
