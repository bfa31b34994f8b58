#pragma once
#include "engine/scene/Routine.h"

namespace ui {
class GuiManager;
}

namespace flow {

void AskForNews();  // requests rewards and the arena's state; called when the player enters the hall

// Shows news in the hall one at a time, each as soon as no other window is open or about to open.
engine::Routine ShowNews(engine::Component& flow);

// Warns players who haven't unlocked the hall yet if their progress can't be saved. `ShowNews` warns everyone else.
engine::Routine WarnBeginners(ui::GuiManager& gui);

}  // namespace flow
