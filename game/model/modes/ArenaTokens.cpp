#include "game/model/modes/ArenaTokens.h"

#include <algorithm>

#include "game/config/ArenaConfig.h"

namespace model {

namespace {

constexpr int64_t hour = 3'600'000;  // milliseconds

}  // namespace

FreeTokens FreeFightTokens(const config::ArenaConfig& config) {
  return {.amount = 1, .max = config.MaxFightTokens, .interval = hour};
}

FreeTokens FreeRefreshTokens(const config::ArenaConfig& config) {
  return {.amount = config.MaxRefreshTokens, .max = config.MaxRefreshTokens, .interval = 4 * hour};
}

save::ArenaTokens Refilled(const save::ArenaTokens& stored, const FreeTokens& free, int64_t now) {
  const int count = std::max(0, stored.count);        // in earlier versions, heroes could owe tokens to the server
  const int64_t since = std::min(stored.since, now);  // in case the clock was set back
  const int64_t intervals = (now - since) / free.interval;
  const int64_t refilled = count + intervals * free.amount;

  // With enough tokens, there is nothing to wait for. The wait begins when the hero spends one.
  if (refilled >= free.max) return {.count = std::max(count, free.max), .since = now};
  // The time since the end of the last interval counts towards the next one.
  return {.count = static_cast<int>(refilled), .since = since + intervals * free.interval};
}

int64_t NextRefill(const save::ArenaTokens& refilled, const FreeTokens& free) {
  return refilled.count >= free.max ? 0 : refilled.since + free.interval;
}

}  // namespace model
