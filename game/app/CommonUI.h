#pragma once
#include "game/app/ExitScreen.h"
#include "game/app/LoadingInterface.h"
#include "game/ui/framework/MessageWindowView.h"

namespace app {

// The windows that all scenes share.
class CommonUI {
 public:
  engine::Ref<ui::MessageWindowView> Message;
  engine::Ref<app::ExitScreen> ExitScreen;
  engine::Ref<LoadingInterface> Loading;
};

}  // namespace app
