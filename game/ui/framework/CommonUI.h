#pragma once
#include "game/loading/LoadingInterface.h"
#include "game/ui/framework/ExitScreen.h"
#include "game/ui/framework/MessageWindowView.h"

namespace ui {

// The windows that all scenes share.
class CommonUI {
 public:
  engine::Ref<MessageWindowView> Message;
  engine::Ref<ui::ExitScreen> ExitScreen;
  engine::Ref<loading::LoadingInterface> Loading;
};

}  // namespace ui
