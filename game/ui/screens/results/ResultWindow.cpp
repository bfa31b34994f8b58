#include "game/ui/screens/results/ResultWindow.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/Names.h"

namespace ui {

using engine::Translate;

void ResultWindow::Leave() {
  Gui().ShowExitScreen();
}

AfterBattleModes ResultWindow::Mode() {
  const config::DungeonLocation* location = app::App::Game().Location();
  if (dynamic_cast<const config::ArenaLocation*>(location)) return AfterBattleModes::Arena;
  if (dynamic_cast<const config::MazeLocation*>(location)) return AfterBattleModes::Maze;
  if (dynamic_cast<const config::TowerLocation*>(location)) return AfterBattleModes::Tower;
  if (dynamic_cast<const config::InvasionPortalsLocation*>(location)) return AfterBattleModes::Portal;
  return AfterBattleModes::Boss;
}

std::string ResultWindow::Told(const char* term) {
  const config::DungeonLocation& location = *app::App::Game().Location();
  if (const auto* floor = dynamic_cast<const config::TowerLocation*>(&location)) {
    return Translate(term, LevelText(floor->TowerFloor), Translate("location_tower"));
  }
  const std::string place = Mode() == AfterBattleModes::Maze ? "location_maze" : location.LocaleID;
  return Translate(term, Translate("monster_" + location.Boss), Translate(place));
}

}  // namespace ui
