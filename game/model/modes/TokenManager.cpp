/*
 * Pays out daily tokens on demand: asking for the tokens or the waiting time first adds those for
 * the days since `lastGainTime`. The tokens themselves lie in the hero's consumables. The time
 * belongs to the caller and is held by reference, so it has to outlive this object.
 */
#include "game/model/modes/TokenManager.h"

#include <algorithm>

#include "game/config/LocationRecords.h"
#include "game/config/StuffTables.h"
#include "game/model/Context.h"
#include "game/model/account/Character.h"
#include "game/model/items/ItemFactory.h"

namespace model {

TokenManager::TokenManager(Character& hero, config::TokenTypesEnum type, int64_t& lastGainTime)
    : hero(hero),
      rules(hero.Context().stuff.TokensParameters.At(type)),
      sample(ItemFactory(hero.Context().stuff).GetToken(type, 1)),
      lastGainTime(lastGainTime) {}

TokenManager::~TokenManager() = default;

int TokenManager::Count() const {
  return hero.Consumables.Peek(*sample);
}

int TokenManager::Tokens() {
  AddForPassedDays();
  return Count();
}

void TokenManager::AddForPassedDays() {
  const int64_t now = hero.Context().clock.Time().UnixMilliseconds();
  lastGainTime = std::min(lastGainTime, now);  // in case the clock was set back
  const int days = hero.Context().DaysSince(engine::DateTime::FromUnixMilliseconds(lastGainTime));
  const bool isFull = Count() >= rules.SoftCap;
  if (days == 0 || isFull) return;  // lastGainTime stays the same, so these days still count later

  lastGainTime = now;
  // With a daily gain of 2, a cap of 5 and 4 tokens, the first day adds min(2, 1) = 1 and the loop
  // ends. Further days are then used up too, as `lastGainTime` has already moved.
  for (int day = 0; day < days && Count() < rules.SoftCap; ++day) {
    const auto gain = sample->Copy();
    gain->SetQuantity(std::min(rules.DailyGain, rules.SoftCap - Count()));
    hero.Gain(*gain, "daily_gain");
  }
}

engine::TimeSpan TokenManager::TimeToMore() {
  return Tokens() < rules.SoftCap ? hero.Context().TimeUntilMidnight() : engine::TimeSpan();
}

void TokenManager::DecreaseTokens(int value, std::string_view reason) {
  hero.Spend(*sample, value, reason);
}

}  // namespace model
