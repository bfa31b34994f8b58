#include "game/model/modes/TokenManager.h"

#include <algorithm>

#include "game/foundation/Numbers.h"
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

// The screens ask in each frame, so no kind is looked up by its name.
int TokenManager::Count() const {
  int count = 0;
  for (const auto& cell : hero.Consumables.Cells()) {
    const auto* token = dynamic_cast<const Token*>(cell->Held().get());
    if (token && token->TokenType == sample->TokenType) count = foundation::Sum(count, token->Quantity());
  }
  return count;
}

int TokenManager::Tokens() {
  const int64_t now = hero.Context().clock.Time().UnixMilliseconds();
  lastGainTime = std::min(lastGainTime, now);  // the clock was set back
  const int days = hero.Context().DaysSince(engine::DateTime::FromUnixMilliseconds(lastGainTime));
  for (int day = 0; day < days && Count() < rules.SoftCap; ++day) {
    const auto gain = sample->Copy();
    gain->SetQuantity(std::min(rules.DailyGain, rules.SoftCap - Count()));
    hero.Gain(*gain, "daily_gain");
    lastGainTime = now;
  }
  return Count();
}

engine::TimeSpan TokenManager::TimeToMore() {
  return Tokens() < rules.SoftCap ? hero.Context().LeftOfDay() : engine::TimeSpan();
}

void TokenManager::DecreaseTokens(int value, std::string_view reason) {
  hero.Spend(*sample, value, reason);
}

}  // namespace model
