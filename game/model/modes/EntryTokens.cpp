/*
 * Keeps a hero's entry tokens, which lie among the consumables, and tops them up for days gone by.
 * Tokens and TimeToMore first run AddForPassedDays, so they may change the hero. `lastGainTime`
 * refers to the caller's variable, which has to outlive this object and is updated in place.
 */
#include "game/model/modes/EntryTokens.h"

#include <algorithm>

#include "game/config/LocationRecords.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Hero.h"
#include "game/model/items/ItemFactory.h"

namespace model {

EntryTokens::EntryTokens(Hero& hero, config::TokenTypesEnum type, int64_t& lastGainTime)
    : hero(hero),
      rules(hero.Context().tables.tokensParameters.At(type)),
      sample(ItemFactory(hero.Context().tables).GetToken(type, 1)),
      lastGainTime(lastGainTime) {}

EntryTokens::~EntryTokens() = default;

int EntryTokens::Count() const {
  // `sample` is a single token that only serves to look up how many of its type there are.
  return hero.consumables.Peek(*sample);
}

int EntryTokens::Tokens() {
  AddForPassedDays();
  return Count();
}

void EntryTokens::AddForPassedDays() {
  const int64_t now = hero.Context().clock.Time().UnixMilliseconds();
  lastGainTime = std::min(lastGainTime, now);  // in case the clock was set back
  const int days = hero.Context().DaysSince(engine::DateTime::FromUnixMilliseconds(lastGainTime));
  const bool isFull = Count() >= rules.SoftCap;
  if (days == 0 || isFull) return;  // lastGainTime stays the same, so these days still count later

  lastGainTime = now;
  // Count is read again for each day, as each gain raises it. With a cap of 5, a daily gain of 2
  // and no tokens, three days add 2, 2 and 1.
  for (int day = 0; day < days && Count() < rules.SoftCap; ++day) {
    const auto gain = sample->Copy();
    gain->SetQuantity(std::min(rules.DailyGain, rules.SoftCap - Count()));
    hero.Gain(*gain, "daily_gain");
  }
}

engine::TimeSpan EntryTokens::TimeToMore() {
  // Calls Tokens rather than Count, so that days already passed are added before the wait is
  // worked out.
  return Tokens() < rules.SoftCap ? hero.Context().TimeUntilMidnight() : engine::TimeSpan();
}

void EntryTokens::DecreaseTokens(int value, std::string_view reason) {
  hero.Spend(*sample, value, reason);
}

}  // namespace model
