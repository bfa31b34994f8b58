#include "game/ui/common/FullBag.h"

#include "game/app/Session.h"
#include "game/model/modes/Tower.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

void AskIfBagIsTooFull(int floors, std::function<void()> proceed) {
  if (app::Session<model::Tower>().HasRoomForRewards(floors)) return proceed();
  app::Session<GuiManager>().ShowPopup<MessageWindow>(Message{.title = "uilabel_global_oops",
                                                              .description = "uilabel_global_notenough_spacefull",
                                                              .confirmButtonText = "yes",
                                                              .cancelButtonText = "no",
                                                              .onConfirm = std::move(proceed),
                                                              .onCancel = [] {}});
}

}  // namespace ui
