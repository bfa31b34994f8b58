/*
 * Shows the daily quests or the achievements, depending on the selected tab, and lets the player
 * claim rewards or go where a task is done. Changes in either model and a change of tab lead to
 * Refresh, which takes a fresh copy of the tasks, sorts it by Weight and hands it to the rows. The
 * quest for completing the dailies stands apart from the list, in a panel of its own. Rows call
 * back into Claim and Go, which share the tap timer.
 */
#include "game/ui/screens/quests/DailyQuestAndAchievementView.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/foundation/StateMachine.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/TabsHolder.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/items/InventoryInterface.h"
#include "game/ui/screens/quests/TaskDataView.h"
#include "game/ui/screens/quests/TaskWay.h"
#include "game/ui/things/Icons.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/TextNotification.h"

namespace ui {

using config::TaskIDs;
using model::Task;
using model::TaskStatus;

namespace {

model::DailyQuests& Quests() {
  return app::Session<model::DailyQuests>();
}
model::Achievements& Achievements() {
  return app::Session<model::Achievements>();
}

// Sorts the list, highest first: claimable tasks at 2, then open ones by their share of progress,
// then those whose way is still shut at -0.9, and done ones at -1. A task with 3 of 4 conditions
// met weighs 0.75. One without a way counts as open.
float Weight(const Task& task) {
  if (task.Status == TaskStatus::Claim) return 2;
  if (task.Status == TaskStatus::Done) return -1;
  // Avoids a division by zero. It also comes before the check of the way, so such a task weighs 0
  // even if its way is shut.
  if (task.Conditions == 0) return 0;
  const TaskWay* way = FindWay(task.TaskId);
  if (way && !IsOpen(*way)) return -0.9f;
  return static_cast<float>(task.Completed) / static_cast<float>(task.Conditions);
}

}  // namespace

void DailyQuestAndAchievementView::Describe(engine::Description<DailyQuestAndAchievementView>& d) {
  FIELDS(tabs, list, questBadge, achievementBadge, daysEnd, close, title, description, rewardAmount, progressLabel,
         rewardIcon, progress, claimButton, claimText, timer);
  OPERATIONS(ClaimDaysEnd);
}

void DailyQuestAndAchievementView::OnCreate() {
  Follow(Quests().OnChanged);
  Follow(Achievements().OnChanged);
  Follow(tabs->OnTabSelected);
}

void DailyQuestAndAchievementView::OnUpdate() {
  // While the view is closed, it neither moves the timer nor asks for new quests.
  if (!IsOpen()) return;
  timer->RefreshTimer(Quests().LeftTime());
  Quests().TryToUpdateDailyQuests();
}

bool DailyQuestAndAchievementView::AreQuests() const {
  return tabs->Selected() == "Today";
}

void DailyQuestAndAchievementView::Refresh() {
  std::vector<Task> tasks = AreQuests() ? Quests().GetDailyQuests() : Achievements().GetAchievements();
  constexpr float cornerOfQuests = 584, cornerOfAchievements = 336;
  close->SetPlace({AreQuests() ? cornerOfQuests : cornerOfAchievements, close->Place().y});
  daysEnd->SetActive(AreQuests());
  // Must come before the erasing below, which takes the quest shown in this panel out of the
  // tasks.
  if (AreQuests()) ShowDaysEnd(tasks);
  questBadge->SetActive(Quests().HasAnyClaimTasks());
  achievementBadge->SetActive(Achievements().HasAnyClaimTasks());

  // Completed achievements are hidden to make room for others.
  std::erase_if(tasks, [this](const Task& task) {
    return task.TaskId == TaskIDs::CompleteNDailies || (!AreQuests() && task.Status == TaskStatus::Done);
  });
  // Being stable, the sort leaves tasks of equal weight in the order the model gave them, so they
  // don't swap places between refreshes.
  std::ranges::stable_sort(tasks, std::greater(), Weight);
  list->ShowEach<TaskDataView>(std::move(tasks), [](TaskDataView& row, const Task& task) { row.Show(task); });
}

void DailyQuestAndAchievementView::ShowDaysEnd(const std::vector<Task>& quests) {
  const auto found = std::ranges::find(quests, TaskIDs::CompleteNDailies, &Task::TaskId);
  // Overrides what Refresh has just set: even on the quests' tab the panel disappears if the day
  // has no such quest.
  daysEnd->SetActive(found != quests.end());
  if (found == quests.end()) return;
  title->SetText(engine::Translate(found->Title));
  rewardIcon->SetIcon(IconOf(found->Reward));
  rewardAmount->SetText(fmt::format("×{}", found->RewardCount));
  description->SetText(engine::Translate(found->Title + "_description", found->Goal));
  progress->SetAmount(static_cast<float>(found->Completed) / static_cast<float>(found->Conditions));
  progressLabel->SetText(fmt::format("{} / {}", found->Completed, found->Conditions));
  const bool isDone = found->Status == TaskStatus::Done;
  // Counts only when there is nothing to claim: either the reward was already taken, or the quest
  // is still in progress.
  const char* whyNot = isDone ? "uilabel_textnotification_taskrewardtaken" : "refusal_dayisopen";
  claimButton->Refuse(found->Status == TaskStatus::Claim ? "" : whyNot);
  claimText->SetText(
      engine::Translate(isDone ? "uilabel_achievements_button_done" : "uilabel_achievements_button_claim"));
}

void DailyQuestAndAchievementView::Claim(TaskIDs kind) {
  // Starts the interval that Go checks, before the reward changes the list.
  taps.Begin();
  // The selected tab decides which model pays, so the kind has to come from the list on display.
  const model::Loot won = AreQuests() ? Quests().GetReward(kind) : Achievements().GetReward(kind);
  if (!won.empty()) Gui().Notify(TextNotificationType::TaskRewardTaken);
}

// After a reward is claimed, another task moves under the pointer. A double tap must not press that one too.
void DailyQuestAndAchievementView::Go(const TaskWay& way) {
  if (taps.IsSecond()) return;
  Close();
  app::App::FSM().Event(way.event);
  // Both of these tasks lead to the inventory by the same event, so the kind picks what is shown
  // there, once the event has been sent.
  if (way.kind == TaskIDs::RecycleNItems) Gui().Screen<InventoryInterface>().ShowEquipments();
  if (way.kind == TaskIDs::MakeAnAttemptToImproveTheStoneNTimes) Gui().Screen<InventoryInterface>().ShowResources();
}

}  // namespace ui
