#include "game/ui/screens/results/ResultWindow.h"

#include "engine/data/Localisation.h"
#include "engine/ui/Hotkey.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/ui/controls/Looks.h"
#include "game/ui/things/Names.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

void ResultWindow::Leave() {
  Gui().ShowExitScreen();
}

std::string ResultWindow::Told(const char* term) {
  const config::DungeonLocation& location = *app::App::Game().Location();
  if (const config::TowerLocation* floor = location.Floor())
    return Translate(term, FloorText(floor->TowerFloor), Translate("location_tower"));
  const std::string place = location.Mode == config::Mode::Maze ? "location_maze" : location.LocaleID;
  return Translate(term, FoeOf(location), Translate(place));
}

void ResultWindow::ShowWayBack(engine::Object& button, bool isOnlyWay) {
  SetMain(button, isOnlyWay);
  button.Need<engine::Hotkey>().SetKey(isOnlyWay ? engine::Key::Enter : engine::Key::None);
}

}  // namespace ui
