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

  // After this deed, the open stages are checked, beginning with the lowest. `isReached` gets the goal of the stage,
  // and the value that was reported with the deed, such as the number of the dungeon.
  Deed deed;
  bool (*isReached)(const Character& hero, int goal, int value);

  // How many stages the hero can reach
  enum Pace {
    AllAtOnce,    // every stage whose goal is reached
    OnePerDeed,   // only the lowest open one, even if the hero has also reached the goals of others
    OnePerReward  // the same, and none until the player has claimed the reward of the previous one
  } pace = AllAtOnce;

  // Progress of the achievement, shown as "3 / 10"
  struct Progress {
    int done, total;
  };
  enum Display {
    Nothing,
    ReachedStages,  // the number of stages that the hero has reached, and of all
    Count,          // the result of `count` for the current stage, after the description
    CountInText     // the same, but inside the description, in place of the goal
  } display = Nothing;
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
    // The constructor also checks this achievement whenever the hero reaches a new level. The check in the hall is for
    // heroes who had already reached the level when new tables added a stage for it.
    {.kind = TaskIDs::LevelUp,
     .deed = Deed::EnterHall,
     .isReached = [](const Character& hero, int goal, int) { return hero.Level() >= goal; }},
    {.kind = TaskIDs::StartingBonus,
     .deed = Deed::StartGame,
     .isReached = Always,
     .pace = Rule::OnePerReward,
     .display = Rule::ReachedStages},
    {.kind = TaskIDs::SharpenAllEquipmentForNLevels,
     .deed = Deed::Sharpen,
     .isReached = AreAllSlotsSharpenedTo,
     .pace = Rule::OnePerDeed,
     .display = Rule::Count,
     .count = SlotsSharpenedTo},
    {.kind = TaskIDs::DailyEntryNConsecutiveDays,
     .deed = Deed::EnterHall,
     .isReached = [](const Character& hero, int goal, int) { return hero.DailyEntryCounter() >= goal; },
     .display = Rule::CountInText,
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
      levelConnection(hero.OnLevelChanged.Connect([this] { CheckOpenStages(*FindRule(TaskIDs::LevelUp), 0); })) {
  // The save may be damaged, and the tables may have fewer stages than they had.
  for (save::Achievement& progress : hero.Record().Progress.Achievements) {
    const int stages = static_cast<int>(StagesOf(static_cast<TaskIDs>(progress.ID)).size());
    progress.Paid = std::max(0, progress.Paid);
    progress.Unclaimed = std::clamp(progress.Unclaimed, 0, std::max(0, stages - progress.Paid));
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

Achievements::Stages Achievements::StagesOf(TaskIDs kind) const {
  Stages found;
  for (const auto& stage : hero.Context().stuff.AchievementsLevelsMap)
    if (stage.TaskId == kind) found.push_back(&stage);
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

  // The current stage is the first whose reward isn't paid, or the last one after all are.
  const Stages stages = StagesOf(row.TaskId);
  const int stageCount = static_cast<int>(stages.size());
  const bool isDone = paid >= stageCount;
  const config::AchievementsLevelsMap& current = *stages.at(static_cast<size_t>(isDone ? stageCount - 1 : paid));

  const Rule& rule = *FindRule(row.TaskId);
  Rule::Progress progress{.done = paid + unclaimed, .total = stageCount};
  if (rule.count) {
    progress = rule.count(hero, current.Count);
    // Once a stage is reached, it stays so. But the count may drop before the player claims the reward, for example
    // when they miss a day.
    if (unclaimed > 0) progress.done = progress.total;
  }

  Task task{.TaskId = row.TaskId,
            .Title = row.TitleLocaleID,
            .Goal = current.Count,
            .Completed = progress.done,
            .Conditions = progress.total,
            .IsCounted = rule.display != Rule::Nothing,
            .CountsGoal = rule.display == Rule::CountInText,
            .Reward = current.Reward,
            .RewardCount = current.RewardCount};
  if (isDone)
    task.Status = TaskStatus::Done;
  else if (unclaimed > 0)
    task.Status = TaskStatus::Claim;
  else
    task.Status = TaskStatus::Go;
  return task;
}

bool Achievements::HasAnyClaimTasks() const {
  return std::ranges::any_of(hero.Record().Progress.Achievements,
                             [](const save::Achievement& progress) { return progress.Unclaimed > 0; });
}

// Progress

void Achievements::HandleDeed(Deed deed, int value) {
  for (const Rule& rule : rules)
    if (rule.deed == deed) CheckOpenStages(rule, value);
}

void Achievements::CheckOpenStages(const Rule& rule, int value) {
  save::Achievement& progress = ProgressOf(rule.kind);
  const int previouslyUnclaimed = progress.Unclaimed;
  if (rule.pace == Rule::OnePerReward && previouslyUnclaimed > 0) return;

  const Stages stages = StagesOf(rule.kind);
  const auto firstOpen = static_cast<size_t>(progress.Paid + progress.Unclaimed);
  for (size_t stage = firstOpen; stage < stages.size(); ++stage) {
    if (!rule.isReached(hero, stages[stage]->Count, value)) break;
    ++progress.Unclaimed;
    if (rule.pace != Rule::AllAtOnce) break;
  }
  if (progress.Unclaimed != previouslyUnclaimed) NotifyChanged();
}

Loot Achievements::GetReward(TaskIDs kind) {
  save::Achievement& progress = ProgressOf(kind);
  if (progress.Unclaimed == 0) return {};
  const auto& stage = *StagesOf(kind).at(static_cast<size_t>(progress.Paid));
  ++progress.Paid;
  --progress.Unclaimed;
  Loot won = RewardThePlayer(account, kind, stage.Reward, stage.RewardCount);
  hero.Context().analytics.ReportEvent("task_get_reward", {{"task_type", engine::NameOf(kind)}});
  NotifyChanged();
  return won;
}

}  // namespace model
