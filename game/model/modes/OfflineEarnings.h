#pragma once
#include "engine/core/DateTime.h"
#include "game/model/loot/LootPiece.h"

namespace model {

class Hero;
class Account;
struct LootRecipient;

// The time away for which a hero is paid.
struct Absence {
  double minutes = 0;
  int worth = 0;                // the experience of all monsters beaten in that time; decides what the hero earns
  engine::TimeSpan timeAway{};  // only for analytics; may be longer, because the hero isn't paid for all of it
};

// What a hero has earned while the player was away. They already have it; this is for the report.
struct OfflineResult {
  int dungeon = 0;         // where the hero fought; they may have moved on since
  model::Absence absence;  // after several, their sum, but only the last `timeAway`
  int experience = 0;
  int gold = 0;  // from monsters; gear that was sold isn't included
  int kills = 0;
  int gear = 0;      // pieces, including those that were sold or recycled
  model::Loot loot;  // all gear and gold

  void Add(OfflineResult more);
};

Absence AbsenceOf(const Hero& hero, double minutes, engine::TimeSpan timeAway);  // from the hero's current dungeon

// Calculates what the selected hero earns, and gives it to them. If `isGoldOnly`, they get neither gear nor experience.
OfflineResult EarnOffline(const Absence& absence, Account& account, bool isGoldOnly, const LootRecipient& recipient);

// What the hero gains in a minute while the player is away, without the bonus of a companion. It is highest if the hero
// has the level of their dungeon.
double ExperiencePerMinute(const Hero& hero);

}  // namespace model
