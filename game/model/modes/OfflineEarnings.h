#pragma once
#include "engine/core/DateTime.h"
#include "game/model/loot/LootPiece.h"

namespace model {

class Hero;
class Account;
struct LootRecipient;

// What a hero has earned while the player was away. They already have it; this is for the report.
struct OfflineResult {
  int Dungeon = 0;              // where the hero fought; they may have moved on since
  engine::TimeSpan TimeAway{};  // after several absences, only the last one
  double Minutes = 0;           // for which the hero was paid
  int Experience = 0;
  int Gold = 0;  // from monsters; gear that was sold isn't included
  int Kills = 0;
  int Gear = 0;      // pieces, including those that were sold or recycled
  model::Loot Loot;  // all gear and gold

  void Add(OfflineResult more);
};

// Calculates what the selected hero earns in these minutes if they fight in their current dungeon, and gives it to
// them. If `isGoldOnly`, they get neither gear nor experience. `timeAway` is only for analytics. It may be longer,
// because the hero isn't paid for all of it.
OfflineResult EarnOffline(double minutes, engine::TimeSpan timeAway, Account& account, bool isGoldOnly,
                          const LootRecipient& recipient);

// What the hero gains in a minute while the player is away, without the bonus of a companion. It is highest if the hero
// has the level of their dungeon.
double ExperiencePerMinute(const Hero& hero);

}  // namespace model
