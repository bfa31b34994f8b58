/*
 * Registers the tasks screen and its list row with the engine.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/quests/TaskRow.h"
#include "game/ui/screens/quests/TasksScreen.h"

void ui::RegisterQuests() {
  engine::Register<TasksScreen, TaskRow>();
}
