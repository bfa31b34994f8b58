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
  enum { All, OneAtATime, OnceClaimed } pace = All;
  bool countsLevels = false;                                                 // shows the number of levels as progress
  std::pair<int, int> (*count)(const Character& hero, int level) = nullptr;  // shows this instead: done and total
  bool countsGoal = false;                                                   // the total is the goal in the description
};

namespace {

std::pair<int, int> SlotsSharpenedTo(const Character& hero, int quality) {
  const auto& slots = hero.Equipment.Cells();
  const auto sharp = std::ranges::count_if(slots, [&](const auto& slot) { return slot.second.Quality >= quality; });
  return {static_cast<int>(sharp), static_cast<int>(slots.size())};
}

const Achievements::Rule rules[] = {
    {.kind = TaskIDs::KillingNewBossInDungeon,
     .deed = Deed::BeatKing,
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
      deeds(hero.OnDid.Connect([this](Deed deed, int value) { Look(deed, value); })),
      levels(hero.OnLevelChanged.Connect([this] { Reach(*FindRule(TaskIDs::LevelUp), 0); })) {
  for (save::Quest& progress : hero.Record().Progress.Achievements) {  // in case the save is damaged
    progress.Complete = std::max(0, progress.Complete);
    progress.Claimed = std::max(0, progress.Claimed);
  }
}

Achievements::~Achievements() = default;

void Achievements::Changed() {
  hero.Context().Changed();
  OnChanged.RaiseEach();
}

// The save has the number of levels paid, and of those reached but not claimed yet.
save::Quest& Achievements::ProgressOf(TaskIDs kind) const {
  auto& saved = hero.Record().Progress.Achievements;
  const auto found = std::ranges::find(saved, static_cast<int>(kind), &save::Quest::ID);
  return found == saved.end() ? saved.emplace_back(save::Quest{.ID = static_cast<int>(kind)}) : *found;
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
    for (const auto& map : hero.Context().stuff.AchievementsMaps)
      if (map.TaskId == rule.kind) tasks.push_back(Describe(map));
  return tasks;
}

Task Achievements::Describe(const config::AchievementMap& map) const {
  const Levels all = LevelsOf(map.TaskId);
  const int count = static_cast<int>(all.size());
  const Rule& rule = *FindRule(map.TaskId);
  const save::Quest& progress = ProgressOf(map.TaskId);
  const auto& current = *all.at(static_cast<size_t>(std::min(progress.Complete, count - 1)));
  Task task{.TaskId = map.TaskId,
            .Title = map.TitleLocaleID,
            .Goal = current.Count,
            .Status = progress.Claimed > 0 ? TaskStatus::Claim : TaskStatus::Go,
            .Completed = progress.Complete + progress.Claimed,
            .Conditions = count,
            .IsCounted = rule.countsLevels || rule.count,
            .CountsGoal = rule.countsGoal,
            .Reward = current.Reward,
            .RewardCount = current.RewardCount};
  if (progress.Complete >= count) task.Status = TaskStatus::Done;
  if (rule.count) std::tie(task.Completed, task.Conditions) = rule.count(hero, current.Count);
  if (rule.count && progress.Claimed > 0) task.Completed = task.Conditions;  // even if the count has dropped since
  return task;
}

bool Achievements::HasAnyClaimTasks() const {
  return std::ranges::any_of(hero.Record().Progress.Achievements,
                             [](const save::Quest& progress) { return progress.Claimed > 0; });
}

// Progress

void Achievements::Look(Deed deed, int value) {
  for (const Rule& rule : rules)
    if (rule.deed == deed) Reach(rule, value);
}

void Achievements::Reach(const Rule& rule, int value) {
  save::Quest& progress = ProgressOf(rule.kind);
  if (rule.pace == Rule::OnceClaimed && progress.Claimed > 0) return;
  const int before = progress.Claimed;
  const Levels all = LevelsOf(rule.kind);
  for (size_t next = static_cast<size_t>(progress.Complete + progress.Claimed); next < all.size(); ++next) {
    if (!rule.isReached(hero, all[next]->Count, value)) break;
    ++progress.Claimed;
    if (rule.pace != Rule::All) break;
  }
  if (progress.Claimed != before) Changed();
}

Loot Achievements::GetReward(TaskIDs kind) {
  save::Quest& progress = ProgressOf(kind);
  if (progress.Claimed == 0) return {};
  const auto& level = *LevelsOf(kind).at(static_cast<size_t>(progress.Complete));
  ++progress.Complete;
  --progress.Claimed;
  Loot won = RewardThePlayer(account, kind, level.Reward, level.RewardCount);
  hero.Context().analytics.Did("task_get_reward", {{"task_type", engine::NameOf(kind)}});
  Changed();
  return won;
}

}  // namespace model
