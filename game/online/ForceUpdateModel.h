#pragma once
#include <optional>

#include "game/foundation/ModelItem.h"

namespace online {

// Whether this version of the game may still run. Nothing else starts before it is known.
class ForceUpdateModel {
 public:
  foundation::ModelItem<std::optional<bool>> CanExecuteApp{true};
};

}  // namespace online
