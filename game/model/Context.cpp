/*
 * Flags changes to the saved data and parts that couldn't be read; the change flag is set before
 * listeners are told.
 */
#include "game/model/Context.h"

#include "game/foundation/Log.h"

namespace model {

void Context::MarkChanged() {
  isChanged = true;
  onChanged.RaiseSafely();
}

void Context::ReportUnreadable(const std::string& description) {
  LOG_ERROR("Can't read part of the save: {}. It is skipped.", description);
  hasUnreadableData = true;
}

}  // namespace model
