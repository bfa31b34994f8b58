#pragma once
#include "engine/core/DateTime.h"
#include "game/model/loot/LootPiece.h"

namespace model {

class Hero;
class Account;
struct LootRecipient;

// What a hero is paid for: the monsters they have beaten while the player was away.
struct Absence {
  double minutes = 0;           // in which they fought; at most as many as the table pays for
  int worth = 0;                // of these monsters, in experience; also decides how much loot they leave
  engine::TimeSpan timeAway{};  // how long the player was really away; only for analytics
};

// What a hero has earned while the player was away. They already have it; this is for the report.
struct OfflineResult {
  int dungeon = 0;         // where the hero fought; they may have moved on since
  model::Absence absence;  // if the player has doubled the earnings, this includes the monsters of both payments
  int experience = 0;
  int gold = 0;  // from monsters; gear that was sold isn't included
  int kills = 0;
  int gear = 0;      // pieces, including those that were sold or recycled
  model::Loot loot;  // all gear and gold

  void Add(OfflineResult more);  // from the same time away
};

// The monsters that the hero beats in this time in their current dungeon
Absence AbsenceOf(const Hero& hero, double minutes, engine::TimeSpan timeAway);

// Gives the selected hero this experience, but one level at most, and the loot of the monsters. If `isGoldOnly`, they
// get neither gear nor experience.
OfflineResult EarnOffline(const Absence& absence, int experience, Account& account, bool isGoldOnly,
                          const LootRecipient& recipient);

// What the hero gains in a minute while the player is away, without the bonus of a companion. It is highest if the hero
// has the level of their dungeon.
double ExperiencePerMinute(const Hero& hero);

}  // namespace model
