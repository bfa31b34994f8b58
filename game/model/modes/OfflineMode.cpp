#include "game/model/modes/OfflineMode.h"

#include <algorithm>

#include "game/config/StuffTables.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"

namespace model {

OfflineMode::OfflineMode(Player& account, std::function<bool()> isGoldOnly)
    : account(account),
      hero(account.GetSelectedCharacter()),
      isGoldOnly(std::move(isGoldOnly)),
      lastUpdate(hero.Record().LastUpdate) {}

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

double OfflineMode::MinutesAway() const {
  const bool isNewHero = lastUpdate == engine::DateTime();
  if (!isAway || isNewHero) return 0;
  const double minutes = engine::TotalSeconds(hero.Context().clock.Time() - lastUpdate) / 60;
  const double longestPaid = hero.Context().stuff.OfflineModeParameters.ContinueTime;
  return std::clamp(minutes, 0.0, longestPaid);  // negative if the clock was set back
}

bool OfflineMode::WasLongAway() const {
  return MinutesAway() >= hero.Context().stuff.OfflineModeParameters.SimulationTime;
}

OfflineResult OfflineMode::ApplyOfflineResult(const LootRecipient& recipient) {
  const double minutes = MinutesAway();
  isAway = false;
  lastUpdate = hero.Context().clock.Time();
  hero.Context().MarkChanged();
  if (minutes <= 0) return {};

  const ActionPause pause(account);  // the player has done nothing for this
  return EarnOffline(minutes, account, isGoldOnly(), recipient);
}

void OfflineMode::MultiplyOfflineResult(OfflineResult& result, float multiplier, const LootRecipient& recipient) {
  const float timesMore = std::max(multiplier - 1, 0.0f);  // the hero has been paid once
  result.Add(EarnOffline(result.Minutes * timesMore, account, isGoldOnly(), recipient));
}

}  // namespace model
