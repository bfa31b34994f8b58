#include "game/ui/windows/View.h"

#include "engine/data/Localisation.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

static int lastChange = 1;  // counts the calls of `RefreshAll`

View::View() {
  RefreshOn(engine::OnLanguageChanged());
}

void View::RefreshAll() {
  ++lastChange;
}

// Remembers the change first, so that a failing `Refresh` is reported once and not every frame.
void View::OnLateUpdate() {
  if (std::exchange(shownChange, lastChange) != lastChange) Refresh();
}

GuiManager& View::Gui() const {
  return *Owner().GetInAncestors<GuiManager>();
}

}  // namespace ui
