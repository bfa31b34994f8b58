#pragma once
#include <cstdint>

#include "engine/core/Record.h"

namespace config {
struct ArenaConfig;
}

namespace server {

// How many tokens a hero gets for free. For example, one every hour until there are three.
struct FreeTokens {
  int amount = 0;
  int max = 0;
  int64_t interval = 0;  // milliseconds
};
FreeTokens FreeFightTokens(const config::ArenaConfig& config);
FreeTokens FreeRefreshTokens(const config::ArenaConfig& config);

// A hero's tokens of one kind. They pay for fights in the arena, or for new opponents. Players can also buy some, and
// then have more than the maximum for a while.
struct Tokens {
  int count = 0;
  int64_t since = 0;  // Unix milliseconds; when the wait for the next free tokens began
  MEMBERS(count, since)

  void Refill(const FreeTokens& free, int64_t now);  // call this before the tokens are used or shown
  int64_t NextRefill(const FreeTokens& free) const;  // Unix milliseconds; 0 if there are enough tokens
};

}  // namespace server
