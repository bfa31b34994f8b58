#pragma once

namespace ui {
class GuiManager;
}

namespace flow {

// Adds its scenes, then its services one by one, to a queue of its own.
void LoadSession();

// Which windows the player opens there.
void ReportWindows(ui::GuiManager& gui);

}  // namespace flow
