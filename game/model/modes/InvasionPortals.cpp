#include "game/model/modes/InvasionPortals.h"

#include <algorithm>
#include <stdexcept>

#include "game/config/StuffManager.h"
#include "game/foundation/Weights.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/items/SavedItems.h"

namespace model {

using enum InvasionPortalsBossInfo::BossStatus;
using SavedBoss = save::InvasionPortalsBossInfo;

namespace {

constexpr size_t bossesPerDay = 3;

save::InvasionPortals& RecordOf(Character& hero) {
  auto& portals = hero.Record().Progress.InvasionPortals;
  return portals ? *portals : portals.emplace();
}

// Rewards

save::Item WriteLoot(const LootInfo& entry) {
  if (entry.Kind == LootInfo::Kinds::Soft) return save::Gold{.Amount = entry.Amount};
  if (entry.Kind == LootInfo::Kinds::Hard) return save::Crystals{.Amount = entry.Amount};
  return Write(*entry.Item);
}

// Amounts in a damaged save may be negative. Paying them out would throw, so the game could never start again.
void ReadLoot(const save::Item& saved, Loot& loot, Context& context) {
  if (const auto* gold = std::get_if<save::Gold>(&saved)) return loot.push_back(SoftInfo(std::max(0, gold->Amount)));
  if (const auto* crystals = std::get_if<save::Crystals>(&saved))
    return loot.push_back(HardInfo(std::max(0, crystals->Amount)));
  if (auto item = Read(saved, context)) loot.push_back(LootInfo::FromItem(std::move(item)));
}

Loot ReadReward(const SavedBoss& boss, Context& context) {
  Loot reward;
  for (const save::Item& item : boss.Reward) ReadLoot(item, reward, context);
  return reward;
}

}  // namespace

InvasionPortals::InvasionPortals(Player& account, model::LootManager& loot)
    : account(account),
      hero(account.GetSelectedCharacter()),
      stuff(hero.Context().stuff),
      loot(loot),
      record(RecordOf(hero)) {
  HasUnseenBosses.SetValue(record.HasUnseenBosses);
  record.VictoryStreak = std::max(0, record.VictoryStreak);  // in case the save is damaged

  bosses = ReadBosses();
  if (bosses.empty() || AreBossesOutdated()) {
    ReplaceBosses();
    return;
  }
  // If the game was closed during a fight, the hero has lost it.
  for (InvasionPortalsBossInfo& boss : bosses)
    if (boss.IsInFight()) Escape(boss);
  UnlockNext();
  SaveAndNotify();
}

// Loading and saving

// Returns an empty list if the tables no longer have one of the bosses.
std::vector<InvasionPortalsBossInfo> InvasionPortals::ReadBosses() {
  std::vector<InvasionPortalsBossInfo> read;
  for (const SavedBoss& saved : record.Bosses) {
    const auto levelInfo = std::ranges::find(stuff.InvasionPortalsBossLevels, saved.LevelDelta,
                                             &config::InvasionPortalsBossLevelsMap::LevelDelta);
    const bool isKnown = levelInfo != stuff.InvasionPortalsBossLevels.end() && stuff.Monsters.Contains(saved.ID);
    if (!isKnown) return {};

    InvasionPortalsBossInfo& boss = read.emplace_back();
    boss.Id = saved.ID;
    boss.Level = saved.Level;
    boss.LevelInfo = &*levelInfo;
    boss.Status = static_cast<BossStatus>(saved.Status);
    boss.RemainingTries = saved.RemainingTries;
    boss.SkillIDs = config::StuffManager(stuff).GetSkillIDs(boss.Id, boss.Level);
    boss.Reward = ReadReward(saved, hero.Context());
    boss.RewardTaken = saved.RewardTaken;
  }
  return read;
}

void InvasionPortals::SaveAndNotify() {
  record.Bosses.clear();
  for (const InvasionPortalsBossInfo& boss : bosses) {
    SavedBoss& saved = record.Bosses.emplace_back();
    saved.ID = boss.Id;
    saved.Level = boss.Level;
    saved.LevelDelta = boss.LevelInfo->LevelDelta;
    saved.Status = static_cast<int>(boss.Status);
    saved.RemainingTries = boss.RemainingTries;
    for (const LootInfo& entry : boss.Reward) saved.Reward.push_back(WriteLoot(entry));
    saved.RewardTaken = boss.RewardTaken;
  }
  hero.Context().MarkChanged();
  OnChanged.RaiseSafely();
}

// The day

bool InvasionPortals::AreBossesOutdated() const {
  return hero.Context().DaysSince(engine::DateTime(record.BossesGenerationDate)) != 0;
}

engine::TimeSpan InvasionPortals::LeftTime() const {
  return AreBossesOutdated() ? engine::TimeSpan() : hero.Context().TimeUntilMidnight();
}

void InvasionPortals::CheckForNewDay() {
  if (AreBossesOutdated() && !HasReward()) ReplaceBosses();
}

void InvasionPortals::ReplaceBosses() {
  PayUnclaimedRewards();

  engine::Random& random = hero.Context().random;
  std::vector<std::pair<const config::InvasionPortalsBossLevelsMap*, float>> levelInfos;
  for (const auto& info : stuff.InvasionPortalsBossLevels) levelInfos.emplace_back(&info, info.Weight);

  const config::StuffManager monsters(stuff);
  bosses.clear();
  foundation::Shuffle choice(stuff.InvasionPortalsBosses, random);
  while (bosses.size() < bossesPerDay) {
    InvasionPortalsBossInfo& boss = bosses.emplace_back();
    boss.Id = choice.Next().Id;
    boss.LevelInfo = foundation::WeightedRandom(levelInfos, random);
    const int heroLevel = std::max(hero.Level(), FirstLevel());
    boss.Level = monsters.ClampMonsterLevel(heroLevel + boss.LevelInfo->LevelDelta);
    boss.SkillIDs = monsters.GetSkillIDs(boss.Id, boss.Level);
  }
  bosses.front().Status = Available;

  record.BossesGenerationDate = hero.Context().clock.Time().Date().Ticks();
  record.VictoryStreak = 0;
  record.HasUnseenBosses = true;
  HasUnseenBosses.SetValue(true);
  SaveAndNotify();
}

// Takes the rewards from the save. `bosses` may lack them: it is empty if the tables no longer have one of the bosses.
void InvasionPortals::PayUnclaimedRewards() {
  const ActionPause pause(account);
  for (const SavedBoss& saved : record.Bosses) {
    const bool isUnclaimed = static_cast<BossStatus>(saved.Status) == Slayed && !saved.RewardTaken;
    if (!isUnclaimed) continue;
    Loot reward = ReadReward(saved, hero.Context());
    Grant(reward, account, "portal_loot");
  }
}

void InvasionPortals::OnBossesAreSeen() {
  record.HasUnseenBosses = false;
  hero.Context().MarkChanged();
  HasUnseenBosses.SetValue(false);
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
  SaveAndNotify();
}

// Makes sure that the hero can fight one of the bosses, unless they have fought all of them. A boss may be available
// already, because the player has brought it back.
void InvasionPortals::UnlockNext() {
  const auto available = std::ranges::find(bosses, Available, &InvasionPortalsBossInfo::Status);
  if (available != bosses.end()) return;
  const auto next = std::ranges::find(bosses, Locked, &InvasionPortalsBossInfo::Status);
  if (next != bosses.end()) next->Status = Available;
}

// Fights

std::shared_ptr<const config::InvasionPortalsLocation> InvasionPortals::PrepareFight(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.Status != Available) throw std::logic_error("This boss isn't available");
  boss.RemainingTries = std::max(0, boss.RemainingTries - 1);
  SaveAndNotify();
  return std::make_shared<config::InvasionPortalsLocation>(boss.Id, boss.Level, index,
                                                           engine::DateTime(record.BossesGenerationDate));
}

// Returns null if other bosses have come since the fight began. Then the day is usually another one. But if the clock
// was set back and forward again, there are other bosses on the same day.
InvasionPortalsBossInfo* InvasionPortals::BossOf(const config::InvasionPortalsLocation& fight) {
  const bool isSameDay = fight.Day.Ticks() == record.BossesGenerationDate;
  if (!isSameDay) return nullptr;
  InvasionPortalsBossInfo& boss = At(fight.Index);
  const bool isSameBoss = boss.Id == fight.Boss && boss.IsInFight();
  return isSameBoss ? &boss : nullptr;
}

void InvasionPortals::OnBossDefeated(const config::InvasionPortalsLocation& fight, const LootRecipient& recipient) {
  InvasionPortalsBossInfo* boss = BossOf(fight);
  if (!boss) return;
  constexpr const char* rows[] = {"First", "Second", "Third"};  // in the table of rewards, for the first victory etc.
  const auto& rewards = stuff.InvasionPortalsRewards.At(rows[std::min(record.VictoryStreak, 2)]);
  ++record.VictoryStreak;
  boss->Status = Slayed;
  boss->Reward = loot.GetInvasionPortalsLoot(rewards, recipient);
  UnlockNext();
  SaveAndNotify();
}

void InvasionPortals::OnPlayerDefeated(const config::InvasionPortalsLocation& fight) {
  InvasionPortalsBossInfo* boss = BossOf(fight);
  if (!boss) return;
  Escape(*boss);
  UnlockNext();
  SaveAndNotify();
}

void InvasionPortals::Escape(InvasionPortalsBossInfo& boss) {
  boss.Status = Escaped;
  record.VictoryStreak = 0;
}

void InvasionPortals::BringBack(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.Status != Escaped) throw std::logic_error("Only a boss that has escaped can be brought back");
  boss.Status = Available;
  boss.RemainingTries = 1;
  SaveAndNotify();
}

// Rewards

bool InvasionPortals::HasReward() const {
  return std::ranges::any_of(bosses, &InvasionPortalsBossInfo::HasReward);
}

Loot InvasionPortals::TakeReward(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.Status != Slayed) throw std::logic_error("Only a slain boss has a reward");
  if (boss.RewardTaken) return {};
  boss.RewardTaken = true;
  Grant(boss.Reward, account, "portal_loot");
  SaveAndNotify();
  return boss.Reward;
}

}  // namespace model
