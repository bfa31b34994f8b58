#pragma once
#include <cstdint>
#include <optional>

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
//
// The price of a purchase is in the player's save, but the tokens are here. If somebody plays on two computers, the
// server may drop the save that has paid. So each save says how many tokens it has ever bought, and `CorrectBought`
// takes back any others. If these were already used, the hero owes them, and the next tokens pay for them.
struct Tokens {
  int count = 0;              // negative if the hero owes some
  int64_t since = 0;          // Unix milliseconds; when the wait for the next free tokens began
  std::optional<int> bought;  // how many of them the player has ever bought; unknown until the game says so
  MEMBERS(count, since, bought)

  void Refill(const FreeTokens& free, int64_t now);  // call this before the tokens are used or shown
  void AddBought(int amount);
  void CorrectBought(int amountInSave);
  int64_t NextRefill(const FreeTokens& free) const;  // Unix milliseconds; 0 if there are enough tokens
};

}  // namespace server
