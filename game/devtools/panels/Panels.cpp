/*
 * Attaches the developer panels to two objects with different lifetimes and names screenshot
 * files. AddPanels puts the bar and general panels in the persistent scene, and AddPanelsTo puts
 * the others on the game's owner. The second group uses the bar made by the first, so AddPanels
 * has to come first.
 */
#include "game/devtools/panels/Panels.h"

#include "engine/core/DateTime.h"
#include "engine/render/drawing/DebugLines.h"
#include "engine/scene/World.h"
#include "game/app/Game.h"
#include "game/devtools/panels/CameraPanel.h"
#include "game/devtools/panels/ConsolePanel.h"
#include "game/devtools/panels/CraftPanel.h"
#include "game/devtools/panels/DungeonsPanel.h"
#include "game/devtools/panels/PanelBar.h"
#include "game/devtools/panels/ServicesPanel.h"
#include "game/devtools/panels/SkillsPanel.h"
#include "game/devtools/panels/StagePanel.h"
#include "game/devtools/panels/ThingsPanel.h"
#include "game/devtools/panels/TiersPanel.h"
#include "game/devtools/panels/TutorialPanel.h"

namespace devtools {

void AddPanels() {
  engine::DebugLines::Show(true);
  engine::Object& tools = engine::World::Current().PersistentScene().AddObject("Tools");
  // DeveloperPanel::OnStart takes the first PanelBar in the world, so one must exist before any
  // panel starts.
  tools.Add<PanelBar>();
  tools.Add<ConsolePanel>();
  tools.Add<ServicesPanel>();
}

void AddPanelsTo(app::Game& game) {
  engine::Object& session = game.Owner();
  session.Add<CameraPanel>();
  session.Add<SkillsPanel>();
  session.Add<CraftPanel>();
  session.Add<TiersPanel>();
  session.Add<DungeonsPanel>();
  session.Add<ThingsPanel>();
  session.Add<StagePanel>();
  session.Add<TutorialPanel>();
}

std::filesystem::path NewScreenshot() {
  const std::filesystem::path folder = "Screenshots";
  // Does nothing if the folder already exists.
  create_directories(folder);
  // The time is written with dots because Windows allows no colons in file names.
  return folder / (engine::DateTime::LocalNow().Format("yyyy-MM-dd_H.mm.ss") + ".png");
}

}  // namespace devtools
