#pragma once
#include <vector>

#include "engine/ui/Bar.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/model/tasks/Task.h"
#include "game/ui/windows/Screen.h"

namespace ui {

class ScrolledGrid;
class Tabs;
class TimerView;
struct TaskDestination;

// Today's quests, or the hero's achievements. Claimable ones come first, followed by those closest to completion. The
// quest to complete the other quests has a panel of its own, with the time left for all of them.
class TasksScreen : public Screen {
 public:
  static void Describe(engine::Description<TasksScreen>& d);
  void OnCreate() override;
  void OnUpdate() override;
  // Scrolls to the start, where the claimable ones are. If only one of the two lists has any, it shows that list,
  // because the badge in the Hall leads here. Otherwise, it shows the same list as last time.
  void Open() override;
  std::string_view WindowName() const override { return "Achievements"; }
  void Leave() override { Close(); }

  void Claim(config::TaskIDs kind);
  void ClaimFinalQuest() { Claim(config::TaskIDs::CompleteNDailies); }
  void Go(const TaskDestination& destination);

 private:
  void Refresh() override;
  bool ShowsQuests() const;
  void ShowFinalQuest(const std::vector<model::Task>& quests);

  engine::Ref<Tabs> tabs;
  engine::Ref<ScrolledGrid> list;
  engine::Ref<engine::Object> nothingLeft, questBadge, achievementBadge;
  engine::Ref<engine::Object> finalQuest;
  engine::Ref<engine::Panel> close;
  engine::Ref<engine::Label> title, description, rewardAmount, progressLabel, claimText;
  engine::Ref<engine::Icon> rewardIcon;
  engine::Ref<engine::Bar> progress;
  engine::Ref<engine::Button> claimButton;
  engine::Ref<TimerView> timer;
};

}  // namespace ui
