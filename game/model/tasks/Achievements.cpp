#include "game/model/tasks/Achievements.h"

#include <algorithm>

#include "engine/core/Enumeration.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/TaskReward.h"

namespace model {

using config::TaskIDs;

struct Achievements::Rule {
  TaskIDs kind;

  // After this deed, `isReached` is called for the first open level, with its goal and the value reported with the
  // deed.
  Deed deed;
  bool (*isReached)(const Character& hero, int goal, int value);

  // How many levels a single deed can complete
  enum Pace {
    All,          // every level whose goal is reached
    One,          // only the first open one
    OneIfClaimed  // the same, but none as long as the player has a reward to claim
  } pace = All;

  // What the player sees besides the description, for example "3 / 10"
  enum Display {
    Nothing,
    Levels,      // how many levels the hero has reached, of all
    Count,       // what `count` returns for the current level
    CountToGoal  // the same, and its total is the goal that is also in the description
  } display = Nothing;
  struct Progress {
    int done, total;
  };
  Progress (*count)(const Character& hero, int goal) = nullptr;
};

namespace {

using Rule = Achievements::Rule;

Rule::Progress SlotsSharpenedTo(const Character& hero, int quality) {
  const auto& slots = hero.Equipment.Cells();
  const auto sharp = std::ranges::count_if(slots, [&](const auto& slot) { return slot.second.Quality >= quality; });
  return {static_cast<int>(sharp), static_cast<int>(slots.size())};
}

bool AreAllSlotsSharpenedTo(const Character& hero, int quality, int) {
  const auto [sharp, slots] = SlotsSharpenedTo(hero, quality);
  return sharp == slots;
}

Rule::Progress DaysInARow(const Character& hero, int goal) {
  return {hero.DailyEntryCounter(), goal};
}

bool Always(const Character&, int, int) {
  return true;
}

const Rule rules[] = {
    {.kind = TaskIDs::KillingNewBossInDungeon,
     .deed = Deed::BeatDungeonBoss,
     .isReached = [](const Character&, int goal, int dungeon) { return dungeon >= goal; }},
    // New levels of the hero count immediately, see the constructor. The hall catches up on levels that the hero
    // reached before the tables had a reward for them.
    {.kind = TaskIDs::LevelUp,
     .deed = Deed::EnterHall,
     .isReached = [](const Character& hero, int goal, int) { return hero.Level() >= goal; }},
    {.kind = TaskIDs::StartingBonus,
     .deed = Deed::StartGame,
     .isReached = Always,
     .pace = Rule::OneIfClaimed,
     .display = Rule::Levels},
    {.kind = TaskIDs::SharpenAllEquipmentForNLevels,
     .deed = Deed::Sharpen,
     .isReached = AreAllSlotsSharpenedTo,
     .pace = Rule::One,
     .display = Rule::Count,
     .count = SlotsSharpenedTo},
    {.kind = TaskIDs::DailyEntryNConsecutiveDays,
     .deed = Deed::EnterHall,
     .isReached = [](const Character& hero, int goal, int) { return hero.DailyEntryCounter() >= goal; },
     .display = Rule::CountToGoal,
     .count = DaysInARow},
    {.kind = TaskIDs::UsingNewContentFirstMazeBoss, .deed = Deed::BeatMazeBoss, .isReached = Always},
    {.kind = TaskIDs::UsingNewContentFirstTowerFloor, .deed = Deed::ClearTowerFloor, .isReached = Always},
};

const Rule* FindRule(TaskIDs kind) {
  const auto found = std::ranges::find(rules, kind, &Rule::kind);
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
  const auto& allSaved = hero.Record().Progress.Achievements;
  const auto saved = std::ranges::find(allSaved, static_cast<int>(row.TaskId), &save::Achievement::ID);
  const int paid = saved == allSaved.end() ? 0 : saved->Paid;
  const int unclaimed = saved == allSaved.end() ? 0 : saved->Unclaimed;

  // The current level is the first whose reward isn't paid, or the last one after all are.
  const Levels levels = LevelsOf(row.TaskId);
  const int levelCount = static_cast<int>(levels.size());
  const config::AchievementsLevelsMap& current = *levels.at(static_cast<size_t>(std::min(paid, levelCount - 1)));

  const Rule& rule = *FindRule(row.TaskId);
  Task task{.TaskId = row.TaskId,
            .Title = row.TitleLocaleID,
            .Goal = current.Count,
            .Completed = paid + unclaimed,
            .Conditions = levelCount,
            .IsCounted = rule.display != Rule::Nothing,
            .CountsGoal = rule.display == Rule::CountToGoal,
            .Reward = current.Reward,
            .RewardCount = current.RewardCount};
  if (paid >= levelCount)
    task.Status = TaskStatus::Done;
  else if (unclaimed > 0)
    task.Status = TaskStatus::Claim;
  else
    task.Status = TaskStatus::Go;

  if (rule.count) {
    const Rule::Progress progress = rule.count(hero, current.Count);
    const bool isReached = unclaimed > 0;  // the count may have dropped since then
    task.Completed = isReached ? progress.total : progress.done;
    task.Conditions = progress.total;
  }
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
  const int previouslyUnclaimed = progress.Unclaimed;
  if (rule.pace == Rule::OneIfClaimed && previouslyUnclaimed > 0) return;

  const Levels levels = LevelsOf(rule.kind);
  const auto firstOpen = static_cast<size_t>(progress.Paid + progress.Unclaimed);
  for (size_t level = firstOpen; level < levels.size(); ++level) {
    if (!rule.isReached(hero, levels[level]->Count, value)) break;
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
