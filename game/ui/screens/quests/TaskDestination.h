#pragma once
#include <optional>

#include "game/app/Events.h"
#include "game/app/Gates.h"
#include "game/config/TaskIDs.h"

namespace ui {

// Where a task can be done: the event that leads there, and what it takes to get in.
struct TaskDestination {
  config::TaskIDs kind;
  app::Event event;
  std::optional<app::Feature> gate = {};      // opened by a lesson
  int (*firstLevel)() = [] { return 0; };     // minimum level of the hero
  bool (*isEnabled)() = [] { return true; };  // the config tables can disable it
};

const TaskDestination* FindDestination(config::TaskIDs kind);  // null if the task has no particular place
bool IsOpen(const TaskDestination& destination);

}  // namespace ui
