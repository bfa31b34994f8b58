#pragma once
#include "game/server/Opponents.h"

namespace server {

// Makes an opponent as strong as it takes for a fair and long enough fight. For that, it adds strength and endurance to
// the opponent's gear: strength decides how much damage the opponent does, and endurance how long it lasts.
//
// Both are calculated from the stats of a typical hero of the same level. So they follow when skills, gear, gems or
// typical heroes change. The more stars the player's hero has, the harder it gets:
//
// | Stars | A typical hero wins |
// |-------|---------------------|
// |     0 | 85 % of the fights  |
// |    20 | 70 %                |
// |    40 | 50 %                |
// |    50 | 15 %                |
void MakeFair(online::ArenaBotDto& opponent, const Matchup& matchup, const config::Tables& tables);

}  // namespace server
