#include "game/ui/screens/results/ResultWindow.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

void ResultWindow::Leave() {
  AskToQuit(Gui());
}

std::string ResultWindow::FormatText(const char* term) {
  const config::Location& location = *app::App::Game().Location();
  return Translate(term, location.EnemyName(), Translate(location.LocaleID));
}

}  // namespace ui
