/*
 * Reads the clock again after each wait instead of subtracting 1, so that late wake-ups don't add
 * up.
 */
#include "game/foundation/Countdown.h"

namespace foundation {

engine::Routine StartTimer(engine::Component&, const engine::Clock* clock, Observable<int64_t>* cooldown,
                           int64_t endTimestamp, std::function<void()> doOnComplete) {
  int64_t secondsLeft = endTimestamp - clock->Time().UnixSeconds();
  if (secondsLeft < 0) co_return;
  // 0 still counts: from 2, it sets 2, 1 and 0, then ends at -1.
  while (secondsLeft >= 0) {
    cooldown->SetValue(secondsLeft);
    co_await engine::RealSeconds(1);
    secondsLeft = endTimestamp - clock->Time().UnixSeconds();
  }
  if (doOnComplete) doOnComplete();
  cooldown->SetValue(0);
}

}  // namespace foundation
