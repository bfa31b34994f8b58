#pragma once

namespace ui {
class GuiManager;
}

namespace flow {

// Loads the session: its scenes first, then everything that depends on the selected hero. This happens in
// the loading queue, so the function returns immediately. The last step sends `MenuLoadingComplete`.
void LoadSession();

// Reports to analytics which windows the player opens.
void ReportWindows(ui::GuiManager& gui);

}  // namespace flow
