#pragma once

namespace ui {
class GuiManager;
}

namespace flow {

// Loads the session: its scenes first, then everything that depends on the selected hero. Starts a loading queue and
// returns immediately. At the end, the queue sends `MenuLoadingComplete`.
void LoadSession();

// Reports to analytics which windows the player opens.
void ReportWindows(ui::GuiManager& gui);

}  // namespace flow
