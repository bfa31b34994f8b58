#include "game/ui/screens/quests/TaskDataView.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "engine/ui/Panel.h"
#include "game/app/App.h"
#include "game/ui/screens/quests/DailyQuestAndAchievementView.h"
#include "game/ui/screens/quests/TaskWay.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Icons.h"

namespace ui {

using model::TaskStatus;

// The task's goal and the progress made so far.
static std::string DescriptionOf(const model::Task& task) {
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
  const TaskWay* way = FindWay(kind);
  goButton->Owner().SetActive(task.Status == TaskStatus::Go && way);
  if (way) ShowWay(*way);
  claimButton->SetActive(task.Status == TaskStatus::Claim);
  done->SetActive(task.Status == TaskStatus::Done);
  const bool answers = task.Status == TaskStatus::Claim || (goButton->Owner().ActiveSelf() && IsOpen(*way));
  Owner().Need<engine::Button>().SetEnabled(answers);
  Owner().Need<engine::Panel>().SetStyle(answers ? engine::PanelStyle::Row : engine::PanelStyle::Recess);
}

void TaskDataView::ShowWay(const TaskWay& way) {
  const int lesson = way.gate ? app::App::Service<app::Gates>().LevelOf(*way.gate) : 0;
  const int firstLevel = std::max(way.firstLevel(), lesson);
  std::string whyNot;
  if (Hero().Level() < firstLevel) whyNot = engine::Translate("uilabel_menuview_fromlevelformat", firstLevel);
  goText->SetText(whyNot.empty() ? engine::Translate("uilabel_achievements_button_go") : whyNot);
  goButton->Refuse(!whyNot.empty() || IsOpen(way) ? whyNot : "refusal_later");
}

void TaskDataView::Press() {
  claimButton->ActiveSelf() ? Claim() : Go();
}

void TaskDataView::Go() {
  Owner().GetAbove<DailyQuestAndAchievementView>()->Go(*FindWay(kind));
}

void TaskDataView::Claim() {
  Owner().GetAbove<DailyQuestAndAchievementView>()->Claim(kind);
}

}  // namespace ui
