#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/model/tasks/Task.h"

namespace ui {

struct TaskDestination;

// A quest or achievement in the list, with its goal and reward. Its button claims the reward, or leads to the place
// where the task can be done.
class TaskRow : public engine::Component {
 public:
  static void Describe(engine::Description<TaskRow>& d);
  void Show(const model::Task& task);
  void Go();
  void Claim();

 private:
  void ShowDestination(const TaskDestination& destination);

  config::TaskIDs kind{};
  engine::Ref<engine::Icon> awardIcon;
  engine::Ref<engine::Label> rewardCount, title, description, goText;
  engine::Ref<engine::Button> goButton;
  engine::Ref<engine::Object> claimButton, done;
};

}  // namespace ui
