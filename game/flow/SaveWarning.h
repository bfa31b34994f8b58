#pragma once
#include "engine/scene/Routine.h"

namespace ui {
class GuiManager;
}

namespace flow {

// Tells the player when their progress can no longer be saved, for example because the disk is full, and when it can
// again. Returns false if nothing has changed since the last call.
bool ShowSaveWarning(ui::GuiManager& gui);

// Does so in the dungeon and in the hero selection, as long as their interface exists. In the hall, the warning is one
// of the news.
engine::Routine WarnOutsideHall(ui::GuiManager& gui);

}  // namespace flow
