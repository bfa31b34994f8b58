#pragma once
#include <optional>

#include "game/app/Gates.h"
#include "game/config/TaskIDs.h"

namespace ui {

// Where a task can be done: the event that leads there, and from when on.
struct TaskWay {
  config::TaskIDs kind;
  const char* event;
  std::optional<app::Gate> gate = {};       // shut until its lesson
  int (*firstLevel)() = [] { return 0; };   // of the hero
  bool (*isThere)() = [] { return true; };  // the tables may do without it
};

const TaskWay* FindWay(config::TaskIDs kind);  // none if it does itself
bool IsOpen(const TaskWay& way);

}  // namespace ui
