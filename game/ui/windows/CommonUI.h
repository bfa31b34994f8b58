#pragma once
#include "game/loading/LoadingInterface.h"

namespace ui {

// Shared by all scenes.
class CommonUI {
 public:
  engine::Ref<loading::LoadingInterface> Loading;
};

}  // namespace ui
