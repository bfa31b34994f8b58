#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/model/tasks/Task.h"

namespace ui {

struct TaskWay;

// A quest or an achievement in the list: what it asks for and what it pays. One that waits is claimed, from others a
// button leads to where they are done.
class TaskDataView : public engine::Component {
 public:
  static void Describe(engine::Description<TaskDataView>& d);
  void Show(const model::Task& task);
  void Press();  // what its button does
  void Go();
  void Claim();

 private:
  void ShowWay(const TaskWay& way);

  config::TaskIDs kind{};
  engine::Ref<engine::Icon> awardIcon;
  engine::Ref<engine::Label> rewardCount, title, description, goText;
  engine::Ref<engine::Button> goButton;
  engine::Ref<engine::Object> claimButton, done;
};

}  // namespace ui
