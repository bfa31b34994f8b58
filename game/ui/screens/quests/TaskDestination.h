#pragma once
#include <optional>

#include "game/config/TaskIDs.h"
#include "game/ui/windows/Places.h"

namespace ui {

// Where a task can be done
struct TaskDestination {
  config::TaskIDs kind;
  app::Event event;                        // leads there
  std::optional<app::Feature> feature{};   // what the player does there, if that opens later than the place
  int (*firstLevel)() = [] { return 0; };  // that this hero needs to do it there
};

const TaskDestination* FindDestination(config::TaskIDs kind);  // null if the task has no particular place
Access AccessTo(const TaskDestination& destination);

}  // namespace ui
