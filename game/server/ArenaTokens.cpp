#include "game/server/ArenaTokens.h"

#include <algorithm>

#include "game/config/ArenaConfig.h"
#include "game/foundation/Numbers.h"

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

void Tokens::AddBought(int amount) {
  count = foundation::Sum(count, amount);
  if (bought) bought = foundation::Sum(*bought, amount);
}

void Tokens::CorrectBought(int amountInSave) {
  if (bought) count = foundation::Sum(count, foundation::Sum(amountInSave, -*bought));
  bought = amountInSave;
}

int64_t Tokens::NextRefill(const FreeTokens& free) const {
  if (count >= free.max) return 0;
  const int64_t owed = std::max<int64_t>(0, -int64_t{count});
  return since + (owed / free.amount + 1) * free.interval;  // owed tokens take up the first intervals
}

}  // namespace server
