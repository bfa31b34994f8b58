#pragma once

namespace ui {
class GuiManager;
}

namespace flow {

// Starts a new loading queue that loads the session's scenes, then creates its services one by one.
void LoadSession();

// Reports to analytics which windows the player opens.
void ReportWindows(ui::GuiManager& gui);

}  // namespace flow
