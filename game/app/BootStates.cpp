#include "game/app/BootStates.h"

#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/GlobalLoadingQueue.h"
#include "game/config/StuffModule.h"

namespace app {

// What the game is shipped with is what its server would send.
static void TakeShippedTables(config::StuffStorage& storage) {
  const engine::Files shipped(engine::BuiltContentFolder());
  if (!shipped.Exists("Config")) return;
  const std::string packed = shipped.Read("Config");
  if (!storage.Holds(packed)) storage.SaveConfigLocally(packed, 1);
}

std::string InitState::Enter(const std::string&, const std::any&) {
  TakeShippedTables(App::StuffStorage());
  GlobalLoadingQueue::AddModule(std::make_shared<config::StuffModule>(20.0f, App::StuffStorage()));
  GlobalLoadingQueue::AddModule(std::make_shared<EmptyModule>(100.0f, engine::Translate("loading_login")));
  return {};
}

}  // namespace app
