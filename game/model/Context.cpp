#include "game/model/Context.h"

#include "game/foundation/Log.h"

namespace model {

void Context::Changed() {
  isChanged = true;
  OnChanged.RaiseEach();
}

void Context::Lose(const std::string& thing) {
  LOG_ERROR("Can't read part of the save: {}. It is skipped.", thing);
  hasLost = true;
}

}  // namespace model
