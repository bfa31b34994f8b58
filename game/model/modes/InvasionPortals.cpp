/*
 * Runs the daily set of portal bosses: choosing them, unlocking one after another, fights and
 * rewards. The bosses live in `bosses` while the game runs and in `record` in the save, and Save
 * copies the first to the second. PrepareFight puts an available boss in a fight, and
 * OnBossDefeated or OnHeroDefeated ends it and unlocks the next. A victory's reward waits with its
 * boss until TakeReward hands it over. CheckForNewDay brings new bosses, but not while a reward is
 * unclaimed.
 */
#include "game/model/modes/InvasionPortals.h"

#include <algorithm>
#include <stdexcept>

#include "game/config/LocationRecords.h"
#include "game/config/Locations.h"
#include "game/config/TableLookups.h"
#include "game/foundation/Weights.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/items/ItemConversion.h"

namespace model {

using enum InvasionPortalsBossInfo::BossStatus;
using SavedBoss = save::InvasionPortalsBossInfo;

namespace {

// The names of the reward rows in OnBossDefeated also end at the third victory.
constexpr size_t bossesPerDay = 3;

save::InvasionPortals& RecordOf(Hero& hero) {
  auto& portals = hero.Record().progress.invasionPortals;
  // Creates the record on first use. The reference points into the hero's save, so changes made
  // through it need MarkChanged.
  return portals ? *portals : portals.emplace();
}

// Saving. The save has no status for a boss in a fight: it is available, but its only try is used up.

save::Item WriteLoot(const LootPiece& entry) {
  if (entry.kind == LootPiece::Kinds::Gold) return save::Gold{.amount = entry.amount};
  if (entry.kind == LootPiece::Kinds::Crystals) return save::Crystals{.amount = entry.amount};
  // Rewards for portals consist of gold, crystals and pieces made by FromItem, so an item is
  // present here.
  return entry.item->Write();
}

SavedBoss WriteBoss(const InvasionPortalsBossInfo& boss) {
  // Needs `levelInfo`, which is null for a boss that the tables no longer know. The constructor
  // replaces such bosses before it saves.
  SavedBoss saved{.id = boss.id, .level = boss.level, .levelDelta = boss.levelInfo->LevelDelta};
  saved.status = static_cast<int>(boss.status == InFight ? Available : boss.status);
  const bool hasTry = boss.status == Locked || boss.status == Available;
  // A boss in a fight is written as available with 0 tries, and ReadBoss turns just this
  // combination back into InFight.
  saved.remainingTries = hasTry ? 1 : 0;
  for (const LootPiece& entry : boss.reward) saved.reward.push_back(WriteLoot(entry));
  saved.rewardTaken = boss.rewardTaken;
  return saved;
}

// Loading

// Amounts in a damaged save may be negative. Paying them out would throw, so the game could never start again.
void ReadLoot(const save::Item& saved, Loot& loot, Context& context) {
  if (const auto* gold = std::get_if<save::Gold>(&saved)) return loot.push_back(GoldLoot(std::max(0, gold->amount)));
  if (const auto* crystals = std::get_if<save::Crystals>(&saved))
    return loot.push_back(CrystalLoot(std::max(0, crystals->amount)));
  // An item that can't be read is left out, and the rest of the reward remains.
  if (auto item = Read(saved, context)) loot.push_back(LootPiece::FromItem(std::move(item)));
}

InvasionPortalsBossInfo ReadBoss(const SavedBoss& saved, Context& context) {
  InvasionPortalsBossInfo boss{.id = saved.id, .level = saved.level};
  const auto& levelInfos = context.tables.invasionPortalsBossLevels;
  // The save holds no row, only its level difference, so the row is found by that. If there is
  // none, the constructor's check rejects the boss.
  const auto levelInfo =
      std::ranges::find(levelInfos, saved.levelDelta, &config::InvasionPortalsBossLevelsRow::LevelDelta);
  if (levelInfo != levelInfos.end()) boss.levelInfo = &*levelInfo;
  boss.status = static_cast<InvasionPortalsBossInfo::BossStatus>(saved.status);
  if (boss.status == Available && saved.remainingTries <= 0) boss.status = InFight;
  for (const save::Item& item : saved.reward) ReadLoot(item, boss.reward, context);
  boss.rewardTaken = saved.rewardTaken;
  return boss;
}

}  // namespace

InvasionPortals::InvasionPortals(Account& account, model::LootRules& loot)
    : account(account),
      hero(account.SelectedHero()),
      tables(hero.Context().tables),
      loot(loot),
      record(RecordOf(hero)) {
  record.victoryStreak = std::max(0, record.victoryStreak);  // in case the save is damaged
  for (const SavedBoss& saved : record.bosses) bosses.push_back(ReadBoss(saved, hero.Context()));

  // The tables may have changed since the last time, and lack one of the bosses.
  const auto isKnown = [this](const InvasionPortalsBossInfo& boss) {
    return boss.levelInfo && tables.monsters.Contains(boss.id);
  };
  // The test for emptiness is needed because all_of is true for an empty list, as on the first
  // start.
  const bool areUsable = !bosses.empty() && std::ranges::all_of(bosses, isKnown);
  if (!areUsable || AreBossesOutdated()) {
    // Has to come first, since ReplaceBosses drops the old bosses along with their rewards. This
    // works even for bosses missing from the tables, because only the reward is used.
    PayUnclaimedRewards();
    ReplaceBosses();
    return;
  }

  // If the game was closed during a fight, the hero has lost it.
  for (InvasionPortalsBossInfo& boss : bosses)
    if (boss.status == InFight) Escape(boss);
  // Needed after an escape, which would otherwise leave the hero without a boss to fight. If one
  // is still available, nothing changes.
  UnlockNext();
  Save();
}

// Doesn't mark the rewards as taken, so the bosses must be replaced right afterwards or they could
// be paid again.
void InvasionPortals::PayUnclaimedRewards() {
  for (InvasionPortalsBossInfo& boss : bosses) {
    if (boss.HasUnclaimedReward()) Grant(boss.reward, account, "portal_loot");
  }
}

// Call this after every change to the bosses.
void InvasionPortals::Save() {
  record.bosses.clear();
  for (const InvasionPortalsBossInfo& boss : bosses) record.bosses.push_back(WriteBoss(boss));
  hero.Context().MarkChanged();
}

// The day

bool InvasionPortals::AreBossesOutdated() const {
  return hero.Context().DaysSince(engine::DateTime(record.bossesGenerationDate)) != 0;
}

engine::TimeSpan InvasionPortals::LeftTime() const {
  return AreBossesOutdated() ? engine::TimeSpan() : hero.Context().TimeUntilMidnight();
}

void InvasionPortals::CheckForNewDay() {
  // With a reward still unclaimed, the old bosses stay, and a later call replaces them once it is
  // taken.
  if (AreBossesOutdated() && !HasUnclaimedReward()) ReplaceBosses();
}

// The caller makes sure that no reward gets lost.
void InvasionPortals::ReplaceBosses() {
  engine::Random& random = hero.Context().random;
  std::vector<std::pair<const config::InvasionPortalsBossLevelsRow*, float>> levelInfos;
  // Pairs each row with its weight, so that rows of greater weight are chosen more often.
  for (const auto& info : tables.invasionPortalsBossLevels) levelInfos.emplace_back(&info, info.Weight);

  const config::TableLookups monsters(tables);
  bosses.clear();
  foundation::Shuffle choice(tables.invasionPortalsBosses, random);
  while (bosses.size() < bossesPerDay) {
    // The reference is only good for this round, as the next emplace_back may move the bosses in
    // memory.
    InvasionPortalsBossInfo& boss = bosses.emplace_back();
    boss.id = choice.Next().Id;
    boss.levelInfo = foundation::WeightedRandom(levelInfos, random);
    // Heroes below the first level are treated as if they had reached it. If that were 10, a hero
    // of level 7 would meet a boss of 10 plus the difference.
    const int heroLevel = std::max(hero.Level(), FirstLevel());
    boss.level = monsters.ClampMonsterLevel(heroLevel + boss.levelInfo->LevelDelta);
  }
  // The hero can fight just this one at first. UnlockNext opens the others.
  bosses.front().status = Available;

  // Only the date, without the time of day, so that it is the same number all day. BossOf compares
  // it with the day of a fight.
  record.bossesGenerationDate = hero.Context().clock.Time().Date().Ticks();
  record.victoryStreak = 0;
  record.hasUnseenBosses = true;
  Save();
}

bool InvasionPortals::HasUnseenBosses() const {
  return record.hasUnseenBosses;
}

void InvasionPortals::OnBossesAreSeen() {
  record.hasUnseenBosses = false;
  // Save isn't needed, because only the record has changed and not the bosses.
  hero.Context().MarkChanged();
}

// Unlocking

int InvasionPortals::VictoryStreak() const {
  return record.victoryStreak;
}

int InvasionPortals::LastUnlockedBossIndex() const {
  // Slain and escaped bosses count as unlocked too. Right after ReplaceBosses the result is 0, and
  // it is -1 if all are locked.
  int last = static_cast<int>(bosses.size()) - 1;
  while (last >= 0 && bosses[static_cast<size_t>(last)].status == Locked) --last;
  return last;
}

void InvasionPortals::SetLastUnlockedBossIndex(int value) {
  for (int i = 0; i < static_cast<int>(bosses.size()); ++i) {
    BossStatus& status = At(i).status;
    // An escaped boss stays so, whatever the index. For the others, a value of 1 makes the first
    // slain, the second available and the third locked.
    if (status == Escaped) continue;
    if (i < value)
      status = Slayed;
    else if (i == value)
      status = Available;
    else
      status = Locked;
  }
  Save();
}

// Makes the next boss available. Does nothing if the hero is fighting another one, or still can because the player has
// brought it back.
void InvasionPortals::UnlockNext() {
  for (const InvasionPortalsBossInfo& boss : bosses)
    if (boss.status == Available || boss.status == InFight) return;
  // Searches in order and passes over slain and escaped bosses. After the last boss there is
  // nothing to unlock.
  const auto next = std::ranges::find(bosses, Locked, &InvasionPortalsBossInfo::status);
  if (next != bosses.end()) next->status = Available;
}

// Fights

std::shared_ptr<const config::InvasionPortalsLocation> InvasionPortals::PrepareFight(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.status != Available) throw std::logic_error("This boss isn't available");
  boss.status = InFight;
  // Saved before the fight begins, so that closing the game doesn't undo the try. The next start
  // finds the boss in a fight and lets it escape.
  Save();
  return std::make_shared<config::InvasionPortalsLocation>(boss.id, boss.level, index,
                                                           engine::DateTime(record.bossesGenerationDate));
}

// Returns null if other bosses have come since the fight began. They may even be of the same day, if the clock was set
// back and forward again.
InvasionPortalsBossInfo* InvasionPortals::BossOf(const config::InvasionPortalsLocation& fight) {
  const bool isSameDay = fight.day.Ticks() == record.bossesGenerationDate;
  if (!isSameDay) return nullptr;
  InvasionPortalsBossInfo& boss = At(fight.index);
  // The status matters as well: once a fight has been settled, a second report of it finds no boss
  // and changes nothing.
  const bool isSameBoss = boss.id == fight.boss && boss.status == InFight;
  return isSameBoss ? &boss : nullptr;
}

void InvasionPortals::OnBossDefeated(const config::InvasionPortalsLocation& fight, const LootRecipient& recipient) {
  InvasionPortalsBossInfo* boss = BossOf(fight);
  if (!boss) return;
  constexpr const char* rows[] = {"First", "Second", "Third"};  // in the table of rewards, for the first victory etc.
  // Uses the streak before this victory: 0 reads the first row, 1 the second, and 2 or more the
  // third. The constructor rules out negative values, which would reach outside the array.
  const auto& rewards = tables.invasionPortalsRewards.At(rows[std::min(record.victoryStreak, 2)]);
  ++record.victoryStreak;
  // Must come before UnlockNext, which does nothing while a boss is in a fight.
  boss->status = Slayed;
  // The reward is rolled now and saved with the boss, so it is already settled when the player
  // takes it.
  boss->reward = loot.GetInvasionPortalsLoot(rewards, recipient, hero.rolls.Take("portal"));
  UnlockNext();
  Save();
}

void InvasionPortals::OnHeroDefeated(const config::InvasionPortalsLocation& fight) {
  InvasionPortalsBossInfo* boss = BossOf(fight);
  if (!boss) return;
  Escape(*boss);
  UnlockNext();
  Save();
}

// Leaves unlocking and saving to the caller, who has to do both afterwards.
void InvasionPortals::Escape(InvasionPortalsBossInfo& boss) {
  boss.status = Escaped;
  record.victoryStreak = 0;
}

void InvasionPortals::BringBack(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.status != Escaped) throw std::logic_error("Only a boss that has escaped can be brought back");
  // The streak stays at 0, so the next victory pays the first row again. A boss unlocked in the
  // meantime stays available too.
  boss.status = Available;
  Save();
}

// Rewards

bool InvasionPortals::HasUnclaimedReward() const {
  return std::ranges::any_of(bosses, &InvasionPortalsBossInfo::HasUnclaimedReward);
}

Loot InvasionPortals::TakeReward(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.status != Slayed) throw std::logic_error("Only a slain boss has a reward");
  // A second call pays nothing and returns empty loot.
  if (boss.rewardTaken) return {};
  boss.rewardTaken = true;
  // Uses Grant and not PickUp, so the player's choice to sell or recycle found gear doesn't apply
  // to rewards.
  Grant(boss.reward, account, "portal_loot");
  Save();
  // Returns a copy for display. The boss keeps its reward, marked as taken.
  return boss.reward;
}

}  // namespace model
