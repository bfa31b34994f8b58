#include "game/server/ArenaTokens.h"

#include <algorithm>

#include "game/config/ArenaConfig.h"

namespace server {

namespace {

constexpr int64_t hour = 3'600'000;  // milliseconds

}  // namespace

FreeTokens FreeFightTokens(const config::ArenaConfig& config) {
  return {.amount = 1, .max = config.MaxFightTokens, .interval = hour};
}

FreeTokens FreeRefreshTokens(const config::ArenaConfig& config) {
  return {.amount = config.MaxRefreshTokens, .max = config.MaxRefreshTokens, .interval = 4 * hour};
}

void Tokens::Refill(const FreeTokens& free, int64_t now) {
  // With enough tokens, there is nothing to wait for. The wait begins when the hero spends one.
  const bool hasEnough = count >= free.max;
  // The clock was ahead when the wait began, and has been set back. Then the wait begins again.
  const bool beganInFuture = since > now;
  if (hasEnough || beganInFuture) {
    since = now;
    return;
  }

  const int64_t intervals = (now - since) / free.interval;
  count = static_cast<int>(std::min<int64_t>(free.max, count + intervals * free.amount));
  since += intervals * free.interval;  // the time since the end of the last interval counts towards the next one
}

int64_t Tokens::NextRefill(const FreeTokens& free) const {
  return count < free.max ? since + free.interval : 0;
}

}  // namespace server
