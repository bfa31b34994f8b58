#pragma once
#include <functional>

#include "engine/core/DateTime.h"
#include "game/model/modes/OfflineEarnings.h"

namespace model {

// While the player is away, the hero fights on in their current dungeon. The hero's earnings are calculated when the
// player returns.
//
// For this, the save contains a time up to which everything is settled, `lastUpdate`. While the player is here, it
// follows the clock. When they leave, it stops. When they return, the hero is paid for the time since then.
class OfflineMode {
 public:
  // The game has just started, so the player was away until now: the caller has to call ApplyOfflineResult next. As
  // long as `isGoldOnly` returns true, heroes earn neither gear nor experience.
  OfflineMode(Account& account, std::function<bool()> isGoldOnly);

  void UpdateLastPlayed();  // call every frame; has no effect while the player is away
  void StartTimeAway();     // the player leaves; `lastUpdate` stops

  // What the hero gains while the player is away. 0 as long as heroes only earn gold.
  double ExperiencePerHour(const LootRecipient& recipient) const;

  bool WasLongAway() const;  // whether the player has been away for long enough to show them a report
  // The player has returned. Pays the hero for the time away.
  OfflineResult ApplyOfflineResult(const LootRecipient& recipient);
  // The player has watched a video for more. Pays for the monsters of this result again, so that the hero gets
  // `multiplier` times as much in total, and adds the payment to the result.
  void MultiplyOfflineResult(OfflineResult& result, float multiplier, const LootRecipient& recipient);

 private:
  engine::TimeSpan TimeAway() const;

  Account& account;
  Hero& hero;
  std::function<bool()> isGoldOnly;
  engine::DateTime& lastUpdate;
  bool isAway = true;
};

}  // namespace model
