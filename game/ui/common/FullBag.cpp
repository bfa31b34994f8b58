/*
 * Runs an action at once if there is room, and otherwise only after the player confirms a message.
 * The caller works out whether there is room.
 */
#include "game/ui/common/FullBag.h"

#include "game/app/Session.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

void AskIfBagIsTooFull(bool hasRoom, std::function<void()> proceed) {
  if (hasRoom) return proceed();
  // This doesn't wait for the answer: the message takes over the action, and the empty cancel
  // handler means that "no" does nothing.
  app::Session<GuiManager>().ShowPopup<MessageWindow>(Message{.title = "uilabel_global_oops",
                                                              .description = "uilabel_global_notenough_spacefull",
                                                              .confirmButtonText = "yes",
                                                              .cancelButtonText = "no",
                                                              .onConfirm = std::move(proceed),
                                                              .onCancel = [] {},
                                                              .costsMoreThanGold = true});
}

}  // namespace ui
