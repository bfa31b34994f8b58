#pragma once
#include "game/loading/LoadingInterface.h"

namespace ui {

// What all scenes share.
class CommonUI {
 public:
  engine::Ref<loading::LoadingInterface> Loading;
};

}  // namespace ui
