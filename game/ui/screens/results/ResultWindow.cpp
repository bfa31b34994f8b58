#include "game/ui/screens/results/ResultWindow.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/ui/things/Names.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

void ResultWindow::Leave() {
  Gui().ShowExitScreen();
}

AfterBattleModes ResultWindow::Mode() {
  using enum AfterBattleModes;
  constexpr AfterBattleModes modes[] = {Boss, Tower, Maze, Portal, Arena};
  return modes[static_cast<size_t>(app::App::Game().Location()->Mode)];
}

std::string ResultWindow::Told(const char* term) {
  const config::DungeonLocation& location = *app::App::Game().Location();
  if (const auto* floor = dynamic_cast<const config::TowerLocation*>(&location)) {
    return Translate(term, FloorText(floor->TowerFloor), Translate("location_tower"));
  }
  const std::string place = Mode() == AfterBattleModes::Maze ? "location_maze" : location.LocaleID;
  return Translate(term, Translate("monster_" + location.Boss), Translate(place));
}

}  // namespace ui
