/*
 * Lists the daily quests or the achievements, whichever tab is selected, with the final quest of
 * the day in its own panel. Refresh copies the tasks from the model, drops those not worth a row,
 * sorts the rest by Priority and gives one to each TaskRow. The rows call back into Claim, which
 * pays through the model of the current tab, or Go, which leaves for the task's place. The tasks
 * themselves stay with the session's models; nothing of them is kept here.
 */
#include "game/ui/screens/quests/TasksScreen.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/foundation/StateMachine.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/Tabs.h"
#include "game/ui/controls/TimerView.h"
#include "game/ui/screens/items/InventoryScreen.h"
#include "game/ui/screens/quests/TaskDestination.h"
#include "game/ui/screens/quests/TaskRow.h"
#include "game/ui/windows/GuiManager.h"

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

// The quest to sharpen gear can never be completed again once all of it is as sharp as possible.
bool IsImpossible(const Task& task) {
  // Only a quest still in progress is dropped; one that waits to be claimed or is done stays. What
  // counts is whether there is a next level at all, not its value.
  return task.taskId == TaskIDs::SharpenOutfitNTimes && task.status == TaskStatus::Go &&
         !Hero().equipment.LevelForSharpening();
}

// Claimable tasks come first, then those in progress, the most complete ones first. Tasks that the hero can't work on
// yet follow, and completed ones come last.
float Priority(const Task& task) {
  // Progress runs from 0 to 1, so these values keep the groups apart: 2 of 5 gives 0.4, below any
  // claimable task and above any closed one.
  constexpr float claimable = 2, closed = -1, done = -2;
  if (task.status == TaskStatus::Claim) return claimable;
  if (task.status == TaskStatus::Done) return done;
  // Keeps the division below from dividing by zero, and puts the task level with those not yet
  // begun.
  if (task.conditions == 0) return 0;
  const TaskDestination* destination = FindDestination(task.taskId);
  // A task without a destination can be done anywhere, so it is never closed.
  if (destination && !AccessTo(*destination).IsOpen()) return closed;
  return static_cast<float>(task.completed) / static_cast<float>(task.conditions);
}

}  // namespace

void TasksScreen::Describe(engine::Description<TasksScreen>& d) {
  FIELDS(tabs, list, nothingLeft, questBadge, achievementBadge, finalQuest, close, title, description, rewardAmount,
         progressLabel, rewardIcon, progress, claimButton, claimText, timer);
  FUNCTIONS(ClaimFinalQuest);
}

void TasksScreen::OnCreate() {
  RefreshOn(tabs->onTabSelected);
  // The other tab has a list of its own, where the old scroll position would mean nothing.
  Listen(tabs->onTabSelected, [this] { list->ScrollIntoView(0); });
}

void TasksScreen::Open() {
  Screen::Open();
  list->ScrollIntoView(0);
}

void TasksScreen::OnUpdate() {
  timer->RefreshTimer(Quests().LeftTime());
}

bool TasksScreen::ShowsQuests() const {
  return tabs->Selected() == "Today";
}

void TasksScreen::Refresh() {
  std::vector<Task> tasks = ShowsQuests() ? Quests().GetDailyQuests() : Achievements().GetAchievements();
  constexpr float closeButtonForQuests = 584, closeButtonForAchievements = 336;
  close->SetPosition({ShowsQuests() ? closeButtonForQuests : closeButtonForAchievements, close->Position().y});
  finalQuest->SetActive(ShowsQuests());
  // Has to see the tasks before the erasing below, which removes the final quest from them.
  if (ShowsQuests()) ShowFinalQuest(tasks);
  questBadge->SetActive(Quests().HasAnyClaimTasks());
  achievementBadge->SetActive(Achievements().HasAnyClaimTasks());

  // Completed achievements are hidden to make room for others.
  std::erase_if(tasks, [this](const Task& task) {
    return task.taskId == TaskIDs::CompleteNDailies || IsImpossible(task) ||
           (!ShowsQuests() && task.status == TaskStatus::Done);
  });
  // Judged after the erasing, so the message also appears if the model has tasks but none of them
  // gets a row.
  nothingLeft->SetActive(tasks.empty());
  // Equal priorities keep the model's order, as the sort is stable; a plain sort could shuffle
  // them at each refresh.
  std::ranges::stable_sort(tasks, std::greater(), Priority);
  list->ShowEach<TaskRow>(std::move(tasks), [](TaskRow& row, const Task& task) { row.Show(task); });
}

void TasksScreen::ShowFinalQuest(const std::vector<Task>& quests) {
  const auto found = std::ranges::find(quests, TaskIDs::CompleteNDailies, &Task::taskId);
  // Refresh has switched the panel on for this tab; without a final quest among the tasks it goes
  // off again, and the rest is skipped.
  finalQuest->SetActive(found != quests.end());
  if (found == quests.end()) return;
  title->SetText(engine::Translate(found->title));
  rewardIcon->SetIcon(IconOf(found->reward));
  rewardAmount->SetText(fmt::format("×{}", found->rewardCount));
  description->SetText(engine::Translate(found->title + "_description", found->goal));
  progress->SetAmount(static_cast<float>(found->completed) / static_cast<float>(found->conditions));
  progressLabel->SetText(fmt::format("{} / {}", found->completed, found->conditions));
  const bool isDone = found->status == TaskStatus::Done;
  // Used only if there is nothing to claim. A done quest says that its reward was taken, one in
  // progress that the day is still open.
  const char* whyNot = isDone ? "uilabel_textnotification_taskrewardtaken" : "refusal_dayisopen";
  claimButton->SetDisabledReason(found->status == TaskStatus::Claim ? "" : whyNot);
  claimText->SetText(
      engine::Translate(isDone ? "uilabel_achievements_button_done" : "uilabel_achievements_button_claim"));
}

void TasksScreen::Claim(TaskIDs kind) {
  // The kind is looked up in the model of the selected tab, the one the row came from. If that
  // yields no loot, no message appears.
  const model::Loot won = ShowsQuests() ? Quests().ClaimReward(kind) : Achievements().ClaimReward(kind);
  if (!won.empty()) Gui().Notify("uilabel_textnotification_taskrewardtaken");
}

void TasksScreen::Go(const TaskDestination& destination) {
  // The screen closes before the event opens the next place. The inventory is told what to show
  // last, since two kinds of tasks arrive there by the same event: recycling needs the equipment,
  // improving stones the resources.
  Close();
  app::App::FSM().Event(destination.event);
  if (destination.kind == TaskIDs::RecycleNItems) Gui().GetWindow<InventoryScreen>().ShowEquipments();
  if (destination.kind == TaskIDs::MakeAnAttemptToImproveTheStoneNTimes)
    Gui().GetWindow<InventoryScreen>().ShowResources();
}

}  // namespace ui
