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

constexpr size_t bossesPerDay = 3;
constexpr bool isKeptIfBagIsFull = true;  // the gear of the rewards

save::InvasionPortals& RecordOf(Hero& hero) {
  auto& portals = hero.Record().Progress.InvasionPortals;
  return portals ? *portals : portals.emplace();
}

// Saving. The save has no status for a boss in a fight: it is available, but its only try is used up.

save::Item WriteLoot(const LootPiece& entry) {
  if (entry.Kind == LootPiece::Kinds::Gold) return save::Gold{.Amount = entry.Amount};
  if (entry.Kind == LootPiece::Kinds::Crystals) return save::Crystals{.Amount = entry.Amount};
  return entry.Item->Write();
}

SavedBoss WriteBoss(const InvasionPortalsBossInfo& boss) {
  SavedBoss saved{.ID = boss.Id, .Level = boss.Level, .LevelDelta = boss.LevelInfo->LevelDelta};
  saved.Status = static_cast<int>(boss.Status == InFight ? Available : boss.Status);
  const bool hasTry = boss.Status == Locked || boss.Status == Available;
  saved.RemainingTries = hasTry ? 1 : 0;
  for (const LootPiece& entry : boss.Reward) saved.Reward.push_back(WriteLoot(entry));
  saved.RewardTaken = boss.RewardTaken;
  return saved;
}

// Loading

// Amounts in a damaged save may be negative. Paying them out would throw, so the game could never start again.
void ReadLoot(const save::Item& saved, Loot& loot, Context& context) {
  if (const auto* gold = std::get_if<save::Gold>(&saved)) return loot.push_back(GoldLoot(std::max(0, gold->Amount)));
  if (const auto* crystals = std::get_if<save::Crystals>(&saved))
    return loot.push_back(CrystalLoot(std::max(0, crystals->Amount)));
  if (auto item = Read(saved, context)) loot.push_back(LootPiece::FromItem(std::move(item)));
}

InvasionPortalsBossInfo ReadBoss(const SavedBoss& saved, Context& context) {
  InvasionPortalsBossInfo boss{.Id = saved.ID, .Level = saved.Level};
  const auto& levelInfos = context.tables.InvasionPortalsBossLevels;
  const auto levelInfo =
      std::ranges::find(levelInfos, saved.LevelDelta, &config::InvasionPortalsBossLevelsRow::LevelDelta);
  if (levelInfo != levelInfos.end()) boss.LevelInfo = &*levelInfo;
  boss.Status = static_cast<InvasionPortalsBossInfo::BossStatus>(saved.Status);
  if (boss.Status == Available && saved.RemainingTries <= 0) boss.Status = InFight;
  for (const save::Item& item : saved.Reward) ReadLoot(item, boss.Reward, context);
  boss.RewardTaken = saved.RewardTaken;
  return boss;
}

}  // namespace

InvasionPortals::InvasionPortals(Account& account, model::LootRules& loot)
    : account(account),
      hero(account.SelectedHero()),
      tables(hero.Context().tables),
      loot(loot),
      record(RecordOf(hero)) {
  record.VictoryStreak = std::max(0, record.VictoryStreak);  // in case the save is damaged
  for (const SavedBoss& saved : record.Bosses) bosses.push_back(ReadBoss(saved, hero.Context()));

  // The tables may have changed since the last time, and lack one of the bosses.
  const auto isKnown = [this](const InvasionPortalsBossInfo& boss) {
    return boss.LevelInfo && tables.Monsters.Contains(boss.Id);
  };
  const bool areUsable = !bosses.empty() && std::ranges::all_of(bosses, isKnown);
  if (!areUsable || AreBossesOutdated()) {
    PayUnclaimedRewards();
    ReplaceBosses();
    return;
  }

  // If the game was closed during a fight, the hero has lost it.
  for (InvasionPortalsBossInfo& boss : bosses)
    if (boss.Status == InFight) Escape(boss);
  UnlockNext();
  Save();
}

void InvasionPortals::PayUnclaimedRewards() {
  const UncountedActions pause(account);
  for (InvasionPortalsBossInfo& boss : bosses) {
    if (boss.HasUnclaimedReward()) Grant(boss.Reward, account, "portal_loot", isKeptIfBagIsFull);
  }
}

// Call this after every change to the bosses.
void InvasionPortals::Save() {
  record.Bosses.clear();
  for (const InvasionPortalsBossInfo& boss : bosses) record.Bosses.push_back(WriteBoss(boss));
  hero.Context().MarkChanged();
}

// The day

bool InvasionPortals::AreBossesOutdated() const {
  return hero.Context().DaysSince(engine::DateTime(record.BossesGenerationDate)) != 0;
}

engine::TimeSpan InvasionPortals::LeftTime() const {
  return AreBossesOutdated() ? engine::TimeSpan() : hero.Context().TimeUntilMidnight();
}

void InvasionPortals::CheckForNewDay() {
  if (AreBossesOutdated() && !HasUnclaimedReward()) ReplaceBosses();
}

// The caller makes sure that no reward gets lost.
void InvasionPortals::ReplaceBosses() {
  engine::Random& random = hero.Context().random;
  std::vector<std::pair<const config::InvasionPortalsBossLevelsRow*, float>> levelInfos;
  for (const auto& info : tables.InvasionPortalsBossLevels) levelInfos.emplace_back(&info, info.Weight);

  const config::TableLookups monsters(tables);
  bosses.clear();
  foundation::Shuffle choice(tables.InvasionPortalsBosses, random);
  while (bosses.size() < bossesPerDay) {
    InvasionPortalsBossInfo& boss = bosses.emplace_back();
    boss.Id = choice.Next().Id;
    boss.LevelInfo = foundation::WeightedRandom(levelInfos, random);
    const int heroLevel = std::max(hero.Level(), FirstLevel());
    boss.Level = monsters.ClampMonsterLevel(heroLevel + boss.LevelInfo->LevelDelta);
  }
  bosses.front().Status = Available;

  record.BossesGenerationDate = hero.Context().clock.Time().Date().Ticks();
  record.VictoryStreak = 0;
  record.HasUnseenBosses = true;
  Save();
}

bool InvasionPortals::HasUnseenBosses() const {
  return record.HasUnseenBosses;
}

void InvasionPortals::OnBossesAreSeen() {
  record.HasUnseenBosses = false;
  hero.Context().MarkChanged();
}

// Unlocking

int InvasionPortals::VictoryStreak() const {
  return record.VictoryStreak;
}

int InvasionPortals::LastUnlockedBossIndex() const {
  int last = static_cast<int>(bosses.size()) - 1;
  while (last >= 0 && bosses[static_cast<size_t>(last)].Status == Locked) --last;
  return last;
}

void InvasionPortals::SetLastUnlockedBossIndex(int value) {
  for (int i = 0; i < static_cast<int>(bosses.size()); ++i) {
    BossStatus& status = At(i).Status;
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
    if (boss.Status == Available || boss.Status == InFight) return;
  const auto next = std::ranges::find(bosses, Locked, &InvasionPortalsBossInfo::Status);
  if (next != bosses.end()) next->Status = Available;
}

// Fights

std::shared_ptr<const config::InvasionPortalsLocation> InvasionPortals::PrepareFight(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.Status != Available) throw std::logic_error("This boss isn't available");
  boss.Status = InFight;
  Save();
  return std::make_shared<config::InvasionPortalsLocation>(boss.Id, boss.Level, index,
                                                           engine::DateTime(record.BossesGenerationDate));
}

// Returns null if other bosses have come since the fight began. They may even be of the same day, if the clock was set
// back and forward again.
InvasionPortalsBossInfo* InvasionPortals::BossOf(const config::InvasionPortalsLocation& fight) {
  const bool isSameDay = fight.Day.Ticks() == record.BossesGenerationDate;
  if (!isSameDay) return nullptr;
  InvasionPortalsBossInfo& boss = At(fight.Index);
  const bool isSameBoss = boss.Id == fight.Boss && boss.Status == InFight;
  return isSameBoss ? &boss : nullptr;
}

void InvasionPortals::OnBossDefeated(const config::InvasionPortalsLocation& fight, const LootRecipient& recipient) {
  InvasionPortalsBossInfo* boss = BossOf(fight);
  if (!boss) return;
  constexpr const char* rows[] = {"First", "Second", "Third"};  // in the table of rewards, for the first victory etc.
  const auto& rewards = tables.InvasionPortalsRewards.At(rows[std::min(record.VictoryStreak, 2)]);
  ++record.VictoryStreak;
  boss->Status = Slayed;
  boss->Reward = loot.GetInvasionPortalsLoot(rewards, recipient);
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

void InvasionPortals::Escape(InvasionPortalsBossInfo& boss) {
  boss.Status = Escaped;
  record.VictoryStreak = 0;
}

void InvasionPortals::BringBack(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.Status != Escaped) throw std::logic_error("Only a boss that has escaped can be brought back");
  boss.Status = Available;
  Save();
}

// Rewards

bool InvasionPortals::HasUnclaimedReward() const {
  return std::ranges::any_of(bosses, &InvasionPortalsBossInfo::HasUnclaimedReward);
}

Loot InvasionPortals::TakeReward(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.Status != Slayed) throw std::logic_error("Only a slain boss has a reward");
  if (boss.RewardTaken) return {};
  boss.RewardTaken = true;
  Grant(boss.Reward, account, "portal_loot", isKeptIfBagIsFull);
  Save();
  return boss.Reward;
}

}  // namespace model
