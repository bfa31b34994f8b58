#include "game/app/BootStates.h"

#include "engine/data/Localisation.h"
#include "game/app/GlobalLoadingQueue.h"

namespace app {

std::string InitState::Enter(const std::string&, const std::any&) {
  GlobalLoadingQueue::AddModule(std::make_shared<EmptyModule>(100.0f, engine::Translate("loading_login")));
  return {};
}

}  // namespace app
