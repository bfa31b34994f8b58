#include "game/ui/windows/View.h"

#include "engine/data/Localisation.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

View::View() {
  Follow(engine::OnLanguageChanged());
}

// Resets the flag first, so that a failing `Refresh` is reported once and not every frame.
void View::OnLateUpdate() {
  if (!isOld) return;
  isOld = false;
  Refresh();
}

GuiManager& View::Gui() const {
  return *Owner().GetAbove<GuiManager>();
}

}  // namespace ui
