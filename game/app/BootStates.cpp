#include "game/app/BootStates.h"

#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/GlobalLoadingQueue.h"
#include "game/config/StuffStorage.h"

namespace app {

namespace {

// What the game is shipped with is what its server would send.
void TakeShippedTables(config::StuffStorage& storage) {
  const engine::Files shipped(engine::BuiltContentFolder());
  if (!shipped.Exists("Config")) return;
  const std::string packed = shipped.Read("Config");
  if (!storage.Holds(packed)) storage.SaveConfigLocally(packed, 1);
}

}  // namespace

std::string InitState::Enter(const std::string&, const std::any&) {
  TakeShippedTables(App::StuffStorage());
  App::StuffStorage().CreateStuff();  // ready in the next frame; the bar counts only what the player waits for
  GlobalLoadingQueue::AddModule(std::make_shared<EmptyModule>(100.0f, engine::Translate("loading_login")));
  return {};
}

}  // namespace app
