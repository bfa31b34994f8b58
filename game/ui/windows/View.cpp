#include "game/ui/windows/View.h"

#include "engine/data/Localisation.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

View::View() {
  RefreshOn(engine::OnLanguageChanged());
}

// Resets the flag first, so that a failing `Refresh` is reported once and not every frame.
void View::OnLateUpdate() {
  if (!isDirty) return;
  isDirty = false;
  Refresh();
}

GuiManager& View::Gui() const {
  return *Owner().GetInAncestors<GuiManager>();
}

}  // namespace ui
