#include "game/model/tasks/Achievements.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Enumeration.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/TaskReward.h"

namespace model {

using config::TaskIDs;

// Decides when a level is reached, based on a deed and the value reported with it.
struct Achievements::Rule {
  TaskIDs kind;
  Deed deed;
  bool (*isReached)(const Character& hero, int level, int value);
  // How many levels a deed completes: all that are reached, one, or one if no other is waiting to be claimed.
  enum { All, OneAtATime, OnceClaimed } pace = All;
  // The progress shown to the player: the number of levels, or what `count` returns (done and total). Neither: none.
  bool countsLevels = false;
  std::pair<int, int> (*count)(const Character& hero, int level) = nullptr;
  bool countsGoal = false;  // the total is the goal in the description
};

namespace {

std::pair<int, int> SlotsSharpenedTo(const Character& hero, int quality) {
  const auto& slots = hero.Equipment.Cells();
  const auto sharp = std::ranges::count_if(slots, [&](const auto& slot) { return slot.second.Quality >= quality; });
  return {static_cast<int>(sharp), static_cast<int>(slots.size())};
}

const Achievements::Rule rules[] = {
    {.kind = TaskIDs::KillingNewBossInDungeon,
     .deed = Deed::BeatDungeonBoss,
     .isReached = [](const Character&, int level, int dungeon) { return level <= dungeon; }},
    {.kind = TaskIDs::LevelUp,
     .deed = Deed::EnterHall,
     .isReached = [](const Character& hero, int level, int) { return level <= hero.Level(); }},
    {.kind = TaskIDs::StartingBonus,
     .deed = Deed::StartGame,
     .isReached = [](const Character&, int, int) { return true; },
     .pace = Achievements::Rule::OnceClaimed,
     .countsLevels = true},
    {.kind = TaskIDs::SharpenAllEquipmentForNLevels,
     .deed = Deed::Sharpen,
     .isReached =
         [](const Character& hero, int level, int) {
           const auto [sharp, slots] = SlotsSharpenedTo(hero, level);
           return sharp == slots;
         },
     .pace = Achievements::Rule::OneAtATime,
     .count = SlotsSharpenedTo},
    {.kind = TaskIDs::DailyEntryNConsecutiveDays,
     .deed = Deed::EnterHall,
     .isReached = [](const Character& hero, int level, int) { return level <= hero.DailyEntryCounter(); },
     .count = [](const Character& hero, int level) { return std::pair(hero.DailyEntryCounter(), level); },
     .countsGoal = true},
    {.kind = TaskIDs::UsingNewContentFirstMazeBoss,
     .deed = Deed::BeatMazeBoss,
     .isReached = [](const Character&, int, int) { return true; }},
    {.kind = TaskIDs::UsingNewContentFirstTowerFloor,
     .deed = Deed::ClearTowerFloor,
     .isReached = [](const Character&, int, int) { return true; }},
};

const Achievements::Rule* FindRule(TaskIDs kind) {
  const auto found = std::ranges::find(rules, kind, &Achievements::Rule::kind);
  return found == std::end(rules) ? nullptr : found;
}

}  // namespace

Achievements::Achievements(Player& account)
    : account(account),
      hero(account.GetSelectedCharacter()),
      deedConnection(hero.OnDeed.Connect([this](Deed deed, int value) { HandleDeed(deed, value); })),
      levelConnection(hero.OnLevelChanged.Connect([this] { UpdateProgress(*FindRule(TaskIDs::LevelUp), 0); })) {
  // The save may be damaged, and the tables may have fewer levels than they had.
  for (save::Achievement& progress : hero.Record().Progress.Achievements) {
    const int levels = static_cast<int>(LevelsOf(static_cast<TaskIDs>(progress.ID)).size());
    progress.Paid = std::max(0, progress.Paid);
    progress.Unclaimed = std::clamp(progress.Unclaimed, 0, std::max(0, levels - progress.Paid));
  }
}

Achievements::~Achievements() = default;

void Achievements::NotifyChanged() {
  hero.Context().MarkChanged();
  OnChanged.RaiseSafely();
}

save::Achievement& Achievements::ProgressOf(TaskIDs kind) {
  auto& saved = hero.Record().Progress.Achievements;
  const auto found = std::ranges::find(saved, static_cast<int>(kind), &save::Achievement::ID);
  return found == saved.end() ? saved.emplace_back(save::Achievement{.ID = static_cast<int>(kind)}) : *found;
}

Achievements::Levels Achievements::LevelsOf(TaskIDs kind) const {
  Levels found;
  for (const auto& level : hero.Context().stuff.AchievementsLevelsMap)
    if (level.TaskId == kind) found.push_back(&level);
  std::ranges::stable_sort(found, {}, &config::AchievementsLevelsMap::Count);
  return found;
}

// Display

std::vector<Task> Achievements::GetAchievements() const {
  std::vector<Task> tasks;
  for (const Rule& rule : rules)
    for (const auto& row : hero.Context().stuff.AchievementsMaps)
      if (row.TaskId == rule.kind) tasks.push_back(Describe(row));
  return tasks;
}

Task Achievements::Describe(const config::AchievementMap& row) const {
  const Levels levels = LevelsOf(row.TaskId);
  const int count = static_cast<int>(levels.size());
  const Rule& rule = *FindRule(row.TaskId);
  const auto& saved = hero.Record().Progress.Achievements;
  const auto found = std::ranges::find(saved, static_cast<int>(row.TaskId), &save::Achievement::ID);
  const save::Achievement progress = found == saved.end() ? save::Achievement{} : *found;
  const auto& current = *levels.at(static_cast<size_t>(std::min(progress.Paid, count - 1)));
  Task task{.TaskId = row.TaskId,
            .Title = row.TitleLocaleID,
            .Goal = current.Count,
            .Status = progress.Unclaimed > 0 ? TaskStatus::Claim : TaskStatus::Go,
            .Completed = progress.Paid + progress.Unclaimed,
            .Conditions = count,
            .IsCounted = rule.countsLevels || rule.count,
            .CountsGoal = rule.countsGoal,
            .Reward = current.Reward,
            .RewardCount = current.RewardCount};
  if (progress.Paid >= count) task.Status = TaskStatus::Done;
  if (rule.count) std::tie(task.Completed, task.Conditions) = rule.count(hero, current.Count);
  if (rule.count && progress.Unclaimed > 0) task.Completed = task.Conditions;  // even if the count has dropped since
  return task;
}

bool Achievements::HasAnyClaimTasks() const {
  return std::ranges::any_of(hero.Record().Progress.Achievements,
                             [](const save::Achievement& progress) { return progress.Unclaimed > 0; });
}

// Progress

void Achievements::HandleDeed(Deed deed, int value) {
  for (const Rule& rule : rules)
    if (rule.deed == deed) UpdateProgress(rule, value);
}

void Achievements::UpdateProgress(const Rule& rule, int value) {
  save::Achievement& progress = ProgressOf(rule.kind);
  if (rule.pace == Rule::OnceClaimed && progress.Unclaimed > 0) return;
  const int previouslyUnclaimed = progress.Unclaimed;
  const Levels levels = LevelsOf(rule.kind);
  for (size_t next = static_cast<size_t>(progress.Paid + progress.Unclaimed); next < levels.size(); ++next) {
    if (!rule.isReached(hero, levels[next]->Count, value)) break;
    ++progress.Unclaimed;
    if (rule.pace != Rule::All) break;
  }
  if (progress.Unclaimed != previouslyUnclaimed) NotifyChanged();
}

Loot Achievements::GetReward(TaskIDs kind) {
  save::Achievement& progress = ProgressOf(kind);
  if (progress.Unclaimed == 0) return {};
  const auto& level = *LevelsOf(kind).at(static_cast<size_t>(progress.Paid));
  ++progress.Paid;
  --progress.Unclaimed;
  Loot won = RewardThePlayer(account, kind, level.Reward, level.RewardCount);
  hero.Context().analytics.ReportEvent("task_get_reward", {{"task_type", engine::NameOf(kind)}});
  NotifyChanged();
  return won;
}

}  // namespace model
