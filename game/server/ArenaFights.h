#pragma once
#include "game/server/ArenaRecord.h"

namespace server {

// What fights do to a hero's tokens and stars.
//
// A fight costs a token. A victory adds a star, and a defeat removes one. If the game cancels the fight, the token is
// returned instead.
//
// The game reports the beginning and the end of each fight. Both reports can get lost, and the second can be late:
//
// | Reports            | What happens                                                                        |
// |--------------------|-------------------------------------------------------------------------------------|
// | beginning and end  | The first takes the token, and the second counts the result.                        |
// | only the beginning | As soon as the game is back in the arena, the fight is given up. This is a defeat.  |
// | the end is late    | The fight has been given up. The defeat is taken back, and the real result counts.  |
// | only the end       | It takes the token and counts the result.                                           |

// In messages, the opponent is called bot.
constexpr online::ArenaFightResultEnum heroWon = online::ArenaFightResultEnum::BotLoss;
constexpr online::ArenaFightResultEnum heroLost = online::ArenaFightResultEnum::BotWin;

// Opponents are given by their index.
void OpenFight(ArenaRecord& arena, int opponent);  // when the game reports the beginning
void GiveUpOpenFight(ArenaRecord& arena);          // when the game is back in the arena; does nothing without a fight

// When the game reports the end. Returns false if the result doesn't count, because the hero has already beaten this
// opponent, or is fighting another one by now.
bool CloseFight(ArenaRecord& arena, int opponent, online::ArenaFightResultEnum result);

}  // namespace server
