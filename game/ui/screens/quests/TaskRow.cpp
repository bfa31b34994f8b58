/*
 * Fills one row of the task list and hands its buttons' clicks to the TasksScreen above it. Show
 * takes a task and keeps only its kind, which Go and Claim pass on later. The status decides
 * between the claim button, the mark for done tasks and the button that leads to a place.
 */
#include "game/ui/screens/quests/TaskRow.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "engine/ui/Panel.h"
#include "game/app/App.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/screens/quests/TaskDestination.h"
#include "game/ui/screens/quests/TasksScreen.h"

namespace ui {

using model::TaskStatus;

// Says what to do, and how much of it has been done.
static std::string DescriptionOf(const model::Task& task) {
  const std::string term = task.title + "_description";
  const std::string withGoal = engine::Translate(term, task.goal);
  const std::string progress =
      engine::Translate("uilabel_achievements_button_go_format", task.completed, task.conditions);
  // Without a default, the compiler can warn when a new enumerator isn't handled; the empty text
  // below serves values outside the enum. For goal 3 and 1 of 3 done, Progress puts the text made
  // of 1 and 3 where Goal has 3.
  switch (task.numbers) {
    case model::TaskNumbers::Goal:
      return withGoal;
    case model::TaskNumbers::Progress:
      return engine::Translate(term, progress);
    case model::TaskNumbers::GoalAndProgress:
      return fmt::format("{} · {}", withGoal, progress);
  }
  return {};
}

void TaskRow::Describe(engine::Description<TaskRow>& d) {
  FIELDS(awardIcon, rewardCount, title, description, goButton, goText, claimButton, done);
  FUNCTIONS(Go, Claim);
}

void TaskRow::Show(const model::Task& task) {
  kind = task.taskId;
  awardIcon->SetIcon(IconOf(task.reward));
  rewardCount->SetText(fmt::format("×{}", task.rewardCount));
  title->SetText(engine::Translate(task.title));
  description->SetText(DescriptionOf(task));

  // One of these is visible, depending on the status. Tasks that can be done anywhere have no button to go there.
  const bool canClaim = task.status == TaskStatus::Claim;
  const bool isDone = task.status == TaskStatus::Done;
  // Looked up only for tasks in progress, so that null means no button in either case: nothing to
  // go for, or no particular place.
  const TaskDestination* destination = task.status == TaskStatus::Go ? FindDestination(kind) : nullptr;
  claimButton->SetActive(canClaim);
  done->SetActive(isDone);
  goButton->Owner().SetActive(destination != nullptr);
  if (destination) ShowDestination(*destination);

  static const engine::Colour gold = engine::Colour::FromHex("#F0C469");
  constexpr float faded = 0.38f;
  // Edge and alpha are set in both cases, so a row that showed another task before keeps nothing
  // of its look.
  Owner().Need<engine::Panel>().SetEdge(canClaim ? gold : engine::colours::clear);
  Owner().Need<engine::Group>().SetAlpha(isDone ? faded : 1);
}

// Fills the button that leads to the place.
void TaskRow::ShowDestination(const TaskDestination& destination) {
  const Access access = AccessTo(destination);
  // A level that is too low is written on the button itself. Other refusals leave the usual label
  // and appear only as the reason for being disabled.
  goText->SetText(access.isLevelTooLow ? access.WhyNot() : engine::Translate("uilabel_achievements_button_go"));
  goButton->SetDisabledReason(access.WhyNot());
}

void TaskRow::Go() {
  // The button is active only if Show found a destination for this kind, so the lookup finds it
  // again here.
  Owner().GetInAncestors<TasksScreen>()->Go(*FindDestination(kind));
}

void TaskRow::Claim() {
  Owner().GetInAncestors<TasksScreen>()->Claim(kind);
}

}  // namespace ui
