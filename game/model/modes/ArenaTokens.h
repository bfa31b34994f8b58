#pragma once
#include <cstdint>

#include "game/model/save/Save.h"

namespace config {
struct ArenaConfig;
}

namespace model {

// The arena has two kinds of tokens: some pay for fights, the others for new opponents. Each hero gets free ones until
// they have the maximum. Players can also buy some, and then have more than that for a while.

// How many tokens a hero gets for free. For example, one every hour until there are three.
struct FreeTokens {
  int amount = 0;
  int max = 0;
  int64_t interval = 0;  // milliseconds
};
FreeTokens FreeFightTokens(const config::ArenaConfig& config);
FreeTokens FreeRefreshTokens(const config::ArenaConfig& config);

// Adds the free tokens that have arrived since these were stored. Times are in Unix milliseconds.
//
// The game calculates this whenever it needs the number, and only stores it when the player spends or gets tokens. So a
// save doesn't change while nobody plays.
save::ArenaTokens Refilled(const save::ArenaTokens& stored, const FreeTokens& free, int64_t now);
int64_t NextRefill(const save::ArenaTokens& refilled, const FreeTokens& free);  // 0 if there are enough tokens

}  // namespace model
