#include "game/model/Context.h"

#include "game/foundation/Log.h"

namespace model {

void Context::Changed() {
  isChanged = true;
  OnChanged.RaiseEach();
}

void Context::Lose(const std::string& thing) {
  LOG_ERROR("The save has {}, which this game cannot read. It is left out.", thing);
  hasLost = true;
}

}  // namespace model
