/*
 * Fills one row of the task list and passes its taps on to the view around it. Show sets
 * everything from a task and keeps just its kind, from which Press, Go and Claim work later. The
 * whole row is a button as well, enabled only if there is a reward to claim or an open place to go
 * to.
 */
#include "game/ui/screens/quests/TaskDataView.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "engine/ui/Panel.h"
#include "game/app/App.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Icons.h"
#include "game/ui/screens/quests/DailyQuestAndAchievementView.h"
#include "game/ui/screens/quests/TaskDestination.h"

namespace ui {

using model::TaskStatus;

// The task's goal and the progress made so far.
static std::string DescriptionOf(const model::Task& task) {
  // There are three forms: the goal alone if nothing is counted, the progress in the goal's place,
  // or both side by side. With goal 10 and 2 of 5 done, the last one has the text for 10, a dot,
  // and the progress made of 2 and 5.
  const std::string term = task.Title + "_description";
  if (!task.IsCounted) return engine::Translate(term, task.Goal);
  const std::string progress =
      engine::Translate("uilabel_achievements_button_go_format", task.Completed, task.Conditions);
  if (task.CountsGoal) return engine::Translate(term, progress);
  return fmt::format("{} · {}", engine::Translate(term, task.Goal), progress);
}

void TaskDataView::Describe(engine::Description<TaskDataView>& d) {
  FIELDS(awardIcon, rewardCount, title, description, goButton, goText, claimButton, done);
  OPERATIONS(Press, Go, Claim);
}

void TaskDataView::Show(const model::Task& task) {
  static const engine::Colour gold = engine::Colour::FromHex("#F0C469");
  constexpr float faded = 0.38f;
  kind = task.TaskId;
  Owner().Need<engine::Panel>().SetEdge(task.Status == TaskStatus::Claim ? gold : engine::colours::clear);
  Owner().Need<engine::Group>().SetAlpha(task.Status == TaskStatus::Done ? faded : 1);
  awardIcon->SetIcon(IconOf(task.Reward));
  rewardCount->SetText(fmt::format("×{}", task.RewardCount));
  title->SetText(engine::Translate(task.Title));
  description->SetText(DescriptionOf(task));
  const TaskDestination* destination = FindDestination(kind);
  goButton->Owner().SetActive(task.Status == TaskStatus::Go && destination);
  if (destination) ShowDestination(*destination);
  claimButton->SetActive(task.Status == TaskStatus::Claim);
  done->SetActive(task.Status == TaskStatus::Done);
  // The button to go was made active above only if there is a destination, so the pointer isn't
  // null where it is followed here.
  const bool isClickable = task.Status == TaskStatus::Claim || (goButton->Owner().ActiveSelf() && IsOpen(*destination));
  Owner().Need<engine::Button>().SetEnabled(isClickable);
  Owner().Need<engine::Panel>().SetStyle(isClickable ? engine::PanelStyle::Row : engine::PanelStyle::Recess);
}

void TaskDataView::ShowDestination(const TaskDestination& destination) {
  const int levelOfLesson = destination.gate ? app::App::Service<app::Gates>().LevelOf(*destination.gate) : 0;
  // The later of the two levels counts: with 5 for the place and 12 for the lesson, a hero of
  // level 8 reads that it opens from level 12.
  const int firstLevel = std::max(destination.firstLevel(), levelOfLesson);
  std::string whyNot;
  if (Hero().Level() < firstLevel) whyNot = engine::Translate("uilabel_menuview_fromlevelformat", firstLevel);
  goText->SetText(whyNot.empty() ? engine::Translate("uilabel_achievements_button_go") : whyNot);
  // Comes after the label is set, so a place shut for another reason than the level keeps the
  // usual label and gives this reason only when refused.
  if (whyNot.empty() && !IsOpen(destination)) whyNot = "refusal_later";
  goButton->SetDisabledReason(whyNot);
}

void TaskDataView::Press() {
  // Relies on Show, which has set the claim button by the task's status.
  if (claimButton->ActiveSelf())
    Claim();
  else
    Go();
}

void TaskDataView::Go() {
  // Needs a kind that has a destination, as the result is followed without a check.
  Owner().GetInAncestors<DailyQuestAndAchievementView>()->Go(*FindDestination(kind));
}

void TaskDataView::Claim() {
  Owner().GetInAncestors<DailyQuestAndAchievementView>()->Claim(kind);
}

}  // namespace ui
