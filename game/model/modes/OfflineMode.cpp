#include "game/model/modes/OfflineMode.h"

#include <algorithm>

#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/loot/LootRecipient.h"
#include "game/model/save/Save.h"

namespace model {

OfflineMode::OfflineMode(Account& account, std::function<bool()> isGoldOnly)
    : account(account),
      hero(account.SelectedHero()),
      isGoldOnly(std::move(isGoldOnly)),
      lastUpdate(hero.Record().lastUpdate) {}

void OfflineMode::UpdateLastPlayed() {
  if (isAway) return;
  const engine::DateTime now = hero.Context().clock.Time();
  const bool isNewMinute = now.Minute() != lastUpdate.Minute();
  lastUpdate = now;
  // Saving once a minute is enough. If the game crashes, the last minute counts as time away.
  if (isNewMinute) hero.Context().MarkChanged();
}

void OfflineMode::StartTimeAway() {
  if (!isAway) hero.Context().MarkChanged();
  isAway = true;
}

engine::TimeSpan OfflineMode::TimeAway() const {
  const bool isNewHero = lastUpdate == engine::DateTime();
  if (!isAway || isNewHero) return {};
  return std::max(engine::TimeSpan(), hero.Context().clock.Time() - lastUpdate);  // negative if the clock was set back
}

bool OfflineMode::WasLongAway() const {
  return engine::TotalSeconds(TimeAway()) / 60 >= hero.Context().tables.offlineModeParameters.SimulationTime;
}

double OfflineMode::ExperiencePerHour(const LootRecipient& recipient) const {
  return isGoldOnly() ? 0 : 60 * recipient.experienceMultiplier * ExperiencePerMinute(hero);
}

OfflineResult OfflineMode::ApplyOfflineResult(const LootRecipient& recipient) {
  const engine::TimeSpan timeAway = TimeAway();
  const double longestPaid = hero.Context().tables.offlineModeParameters.ContinueTime;
  const double minutes = std::min(engine::TotalSeconds(timeAway) / 60, longestPaid);
  isAway = false;
  lastUpdate = hero.Context().clock.Time();
  hero.Context().MarkChanged();
  if (minutes <= 0) return {};

  const Absence absence = AbsenceOf(hero, minutes, timeAway);
  const auto experience = static_cast<int>(recipient.experienceMultiplier * static_cast<float>(absence.worth));
  return EarnOffline(absence, experience, account, isGoldOnly(), recipient);
}

void OfflineMode::MultiplyOfflineResult(OfflineResult& result, float multiplier, const LootRecipient& recipient) {
  const float timesMore = std::max(multiplier - 1, 0.0f);  // the hero has been paid once
  // Not `AbsenceOf`: if the first payment has brought a new level, the same monsters would be worth less now, or more.
  Absence again = result.absence;
  again.minutes *= timesMore;
  again.worth = static_cast<int>(static_cast<float>(again.worth) * timesMore);
  // Not what the monsters are worth: if the hero has reached the limit of one level, they got less for them.
  const auto experience = static_cast<int>(static_cast<float>(result.experience) * timesMore);
  result.Add(EarnOffline(again, experience, account, isGoldOnly(), recipient));
}

}  // namespace model
