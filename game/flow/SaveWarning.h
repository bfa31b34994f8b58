#pragma once
#include "engine/scene/Routine.h"

namespace ui {
class GuiManager;
}

namespace flow {

// Tells the player when their progress can no longer be saved, for example because the disk is full, and when it can
// again. Waits until they are in the dungeon, in the hall or choosing a hero.
engine::Routine WarnIfNotSaved(ui::GuiManager& gui);

}  // namespace flow
