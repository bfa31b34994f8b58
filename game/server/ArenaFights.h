#pragma once
#include "game/server/ArenaRecord.h"

namespace server {

// What fights do to a hero's tokens and stars.
//
// The game reports the beginning and the end of each fight. The beginning costs a token. At the end, a victory adds a
// star, and a defeat removes one. If the game has cancelled the fight, the hero gets the token back.
//
// Reports can get lost or arrive late:
// - If there is no end, the hero loses the fight as soon as the game is back in the arena.
// - If the end arrives after that, the defeat is undone, and the real result counts.
// - If there is no beginning, the end costs the token.

// In messages, the opponent is called bot.
constexpr online::ArenaFightResultEnum heroWon = online::ArenaFightResultEnum::BotLoss;
constexpr online::ArenaFightResultEnum heroLost = online::ArenaFightResultEnum::BotWin;
constexpr online::ArenaFightResultEnum noResult = online::ArenaFightResultEnum::Unknown;  // not fought, or cancelled

// Opponents are given by their index.
void BeginFight(ArenaRecord& arena, int opponent);
void GiveUpFight(ArenaRecord& arena);  // call this when the game is back in the arena; does nothing without a fight

// Returns false if the result doesn't count, because the hero has already beaten this opponent, or is fighting another
// one by now.
bool EndFight(ArenaRecord& arena, int opponent, online::ArenaFightResultEnum result);

}  // namespace server
