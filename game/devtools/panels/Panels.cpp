#include "game/devtools/panels/Panels.h"

#include "engine/core/DateTime.h"
#include "engine/render/drawing/DebugLines.h"
#include "engine/scene/World.h"
#include "game/app/Game.h"
#include "game/devtools/panels/ConsolePanel.h"
#include "game/devtools/panels/CraftTestingTools.h"
#include "game/devtools/panels/DestructibleRoomItemsTestingTool.h"
#include "game/devtools/panels/DungeonsTestingTools.h"
#include "game/devtools/panels/ServicesPanel.h"
#include "game/devtools/panels/SkillTestingTools.h"
#include "game/devtools/panels/SoundTestingTools.h"
#include "game/devtools/panels/TestingTools.h"
#include "game/devtools/panels/TiersTestingTools.h"
#include "game/devtools/panels/ToolsEnabler.h"
#include "game/devtools/panels/TutorialTestingTools.h"

namespace devtools {

void AddPanels() {
  engine::DebugLines::Show(true);
  engine::Object& tools = engine::World::Current().PersistentScene().AddObject("Tools");
  tools.Add<ToolsEnabler>();
  tools.Add<ConsolePanel>();
  tools.Add<ServicesPanel>();
}

void AddPanelsTo(app::Game& game) {
  engine::Object& session = game.Owner();
  session.Add<TestingTools>();
  session.Add<SkillTestingTools>();
  session.Add<CraftTestingTools>();
  session.Add<TiersTestingTools>();
  session.Add<DungeonsTestingTools>();
  session.Add<DestructibleRoomItemsTestingTool>();
  session.Add<SoundTestingTools>();
  session.Add<TutorialTestingTools>();
}

std::filesystem::path NewScreenshot() {
  const std::filesystem::path folder = "Screenshots";
  create_directories(folder);
  return folder / (engine::DateTime::LocalNow().Format("yyyy-MM-dd_H.mm.ss") + ".png");
}

}  // namespace devtools
