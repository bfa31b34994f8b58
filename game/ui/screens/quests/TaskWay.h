#pragma once
#include <optional>

#include "game/app/Gates.h"
#include "game/config/TaskIDs.h"

namespace ui {

// Where a task can be done: the button that leads there, and the state behind it.
struct TaskWay {
  config::TaskIDs kind;
  const char* viewName;
  const char* state;
  std::optional<app::Gate> gate = {};  // shut until its lesson
};

const TaskWay* FindWay(config::TaskIDs kind);  // none if it does itself
bool IsOpen(const TaskWay& way);

}  // namespace ui
