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

Loot ReadReward(const save::InvasionPortalsBossInfo& boss, Context& context) {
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
  Restore();
  ReplaceOutdatedBosses();
}

// Daily bosses

// If the game was closed during a fight, the fight is lost.
void InvasionPortals::Restore() {
  for (const save::InvasionPortalsBossInfo& saved : record.Bosses) {
    const auto levelInfo = std::ranges::find(stuff.InvasionPortalsBossLevels, saved.LevelDelta,
                                             &config::InvasionPortalsBossLevelsMap::LevelDelta);
    const bool isKnown = levelInfo != stuff.InvasionPortalsBossLevels.end() && stuff.Monsters.Contains(saved.ID);
    if (!isKnown) {
      bosses.clear();
      record.BossesGenerationDate = 0;
      return;
    }
    InvasionPortalsBossInfo& boss = bosses.emplace_back();
    boss.Id = saved.ID;
    boss.Level = saved.Level;
    boss.LevelInfo = &*levelInfo;
    boss.Status = static_cast<BossStatus>(saved.Status);
    boss.RemainingTries = saved.RemainingTries;
    boss.SkillIDs = config::StuffManager(stuff).GetSkillIDs(boss.Id, boss.Level);
    boss.Reward = ReadReward(saved, hero.Context());
    boss.RewardTaken = saved.RewardTaken;
    EscapeIfOutOfTries(boss);
  }
  UnlockNext();
  NotifyChanged();
}

void InvasionPortals::CheckForNewDay() {
  if (!HasReward()) ReplaceOutdatedBosses();
}

bool InvasionPortals::AreBossesOutdated() const {
  return hero.Context().DaysSince(engine::DateTime(record.BossesGenerationDate)) != 0;
}

void InvasionPortals::ReplaceOutdatedBosses() {
  if (AreBossesOutdated()) Generate();
}

engine::TimeSpan InvasionPortals::LeftTime() const {
  return AreBossesOutdated() ? engine::TimeSpan() : hero.Context().TimeUntilMidnight();
}

// Pays unclaimed rewards, even if the tables no longer have the boss.
void InvasionPortals::PayUnclaimedRewards() {
  const ActionPause pause(account);
  for (const save::InvasionPortalsBossInfo& saved : record.Bosses) {
    if (static_cast<BossStatus>(saved.Status) != Slayed || saved.RewardTaken) continue;
    Loot reward = ReadReward(saved, hero.Context());
    Grant(reward, account, "portal_loot");
  }
}

void InvasionPortals::Generate() {
  PayUnclaimedRewards();
  engine::Random& random = hero.Context().random;
  std::vector<std::pair<const config::InvasionPortalsBossLevelsMap*, float>> levelInfos;
  for (const auto& info : stuff.InvasionPortalsBossLevels) levelInfos.emplace_back(&info, info.Weight);

  bosses.clear();
  foundation::Shuffle choice(stuff.InvasionPortalsBosses, random);
  while (bosses.size() < bossesPerDay) {
    InvasionPortalsBossInfo& boss = bosses.emplace_back();
    boss.Id = choice.Next().Id;
    boss.LevelInfo = foundation::WeightedRandom(levelInfos, random);
    boss.Level = config::StuffManager(stuff).ClampMonsterLevel(std::max(hero.Level(), FirstLevel()) +
                                                               boss.LevelInfo->LevelDelta);
    boss.SkillIDs = config::StuffManager(stuff).GetSkillIDs(boss.Id, boss.Level);
  }
  bosses.front().Status = Available;
  record.BossesGenerationDate = hero.Context().clock.Time().Date().Ticks();
  record.VictoryStreak = 0;
  record.HasUnseenBosses = true;
  HasUnseenBosses.SetValue(true);
  NotifyChanged();
}

void InvasionPortals::OnBossesAreSeen() {
  record.HasUnseenBosses = false;
  hero.Context().MarkChanged();
  HasUnseenBosses.SetValue(false);
}

void InvasionPortals::NotifyChanged() {
  record.Bosses.clear();
  for (const InvasionPortalsBossInfo& boss : bosses) {
    save::InvasionPortalsBossInfo& saved = record.Bosses.emplace_back();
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

// Unlocking

int InvasionPortals::VictoryStreak() const {
  return record.VictoryStreak;
}

int InvasionPortals::LastUnlockedBossIndex() const {
  const auto last =
      std::ranges::find_if(bosses.rbegin(), bosses.rend(), [](auto& boss) { return boss.Status != Locked; });
  return static_cast<int>(bosses.rend() - last) - 1;
}

void InvasionPortals::SetLastUnlockedBossIndex(int value) {
  for (int i = 0; i < static_cast<int>(bosses.size()); ++i) {
    if (At(i).Status != Escaped) At(i).Status = i < value ? Slayed : i == value ? Available : Locked;
  }
  NotifyChanged();
}

void InvasionPortals::UnlockNext() {
  const auto next = std::ranges::find(bosses, Locked, &InvasionPortalsBossInfo::Status);
  const bool isAnyOpen = std::ranges::find(bosses, Available, &InvasionPortalsBossInfo::Status) != bosses.end();
  if (!isAnyOpen && next != bosses.end()) next->Status = Available;
}

void InvasionPortals::EscapeIfOutOfTries(InvasionPortalsBossInfo& boss) {
  if (boss.Status != Available || boss.RemainingTries > 0) return;
  boss.Status = Escaped;
  record.VictoryStreak = 0;
}

void InvasionPortals::BringBack(int boss) {
  if (At(boss).Status != Escaped) throw std::logic_error("Only a boss that has escaped can be brought back");
  At(boss).Status = Available;
  At(boss).RemainingTries = 1;
  NotifyChanged();
}

// Fights

std::shared_ptr<const config::InvasionPortalsLocation> InvasionPortals::PrepareFight(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.Status != Available) throw std::logic_error("This boss isn't available");
  boss.RemainingTries = std::max(0, boss.RemainingTries - 1);
  NotifyChanged();
  return std::make_shared<config::InvasionPortalsLocation>(boss.Id, boss.Level, index,
                                                           engine::DateTime(record.BossesGenerationDate));
}

// Comparing the day isn't enough. Setting the clock back and forward again brings other bosses for the same day.
bool InvasionPortals::IsCurrent(const config::InvasionPortalsLocation& fight) const {
  if (fight.Day.Ticks() != record.BossesGenerationDate) return false;
  const InvasionPortalsBossInfo& boss = bosses.at(static_cast<size_t>(fight.Index));
  return boss.Id == fight.Boss && boss.Status == Available && boss.RemainingTries == 0;
}

void InvasionPortals::OnBossDefeated(const config::InvasionPortalsLocation& fight, const LootRecipient& recipient) {
  if (!IsCurrent(fight)) return;
  constexpr const char* rows[] = {"First", "Second", "Third"};
  const auto& rewards = stuff.InvasionPortalsRewards.At(rows[std::min(record.VictoryStreak, 2)]);
  ++record.VictoryStreak;
  At(fight.Index).Status = Slayed;
  At(fight.Index).Reward = loot.GetInvasionPortalsLoot(rewards, recipient);
  UnlockNext();
  NotifyChanged();
}

void InvasionPortals::OnPlayerDefeated(const config::InvasionPortalsLocation& fight) {
  if (!IsCurrent(fight)) return;
  EscapeIfOutOfTries(At(fight.Index));
  UnlockNext();
  NotifyChanged();
}

bool InvasionPortals::HasReward() const {
  return std::ranges::any_of(
      bosses, [](const auto& boss) { return boss.Status == Slayed && !boss.Reward.empty() && !boss.RewardTaken; });
}

Loot InvasionPortals::TakeReward(int index) {
  InvasionPortalsBossInfo& boss = At(index);
  if (boss.Status != Slayed) throw std::logic_error("Only a slain boss has a reward");
  if (std::exchange(boss.RewardTaken, true)) return {};
  Grant(boss.Reward, account, "portal_loot");
  NotifyChanged();
  return boss.Reward;
}

}  // namespace model
