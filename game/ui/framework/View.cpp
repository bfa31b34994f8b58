#include "game/ui/framework/View.h"

#include "engine/data/Localisation.h"

namespace ui {

View::View() {
  Follow(engine::OnLanguageChanged());
}

// What fails is told once, not in each frame.
void View::OnLateUpdate() {
  if (!isOld) return;
  isOld = false;
  Refresh();
}

}  // namespace ui
