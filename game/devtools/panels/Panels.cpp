#include "game/devtools/panels/Panels.h"

#include "engine/scene/World.h"
#include "game/app/Game.h"
#include "game/devtools/panels/ConsolePanel.h"
#include "game/devtools/panels/CraftTestingTools.h"
#include "game/devtools/panels/DestructibleRoomItemsTestingTool.h"
#include "game/devtools/panels/DungeonsTestingTools.h"
#include "game/devtools/panels/SkillTestingTools.h"
#include "game/devtools/panels/SoundTestingTools.h"
#include "game/devtools/panels/TestingTools.h"
#include "game/devtools/panels/TiersTestingTools.h"
#include "game/devtools/panels/ToolsEnabler.h"

namespace devtools {

void AddPanels() {
  engine::Object& tools = engine::World::Current().Lasting().AddObject("Tools");
  tools.Add<ToolsEnabler>();
  tools.Add<ConsolePanel>();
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
}

}  // namespace devtools
