#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/quests/DailyQuestAndAchievementView.h"
#include "game/ui/screens/quests/TaskDataView.h"

void ui::RegisterQuests() {
  engine::Register<DailyQuestAndAchievementView, TaskDataView>();
}
