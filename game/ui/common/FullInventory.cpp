/*
 * Runs an action at once unless the current hero's inventory is full, in which case the player has
 * to confirm the caller's question first.
 */
#include "game/ui/common/FullInventory.h"

#include "game/app/Session.h"
#include "game/ui/common/Hero.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

void AskIfInventoryIsFull(const char* question, std::function<void()> proceed) {
  if (!Hero().Inventory.IsFull()) return proceed();
  // The action moves into the message, so it can still run after this function has returned.
  app::Session<GuiManager>().ShowPopup<MessageWindow>(Message{.Title = "uilabel_global_oops",
                                                              .Description = question,
                                                              .ConfirmButtonText = "yes",
                                                              .CancelButtonText = "no",
                                                              .OnConfirm = std::move(proceed),
                                                              .OnCancel = [] {}});
}

}  // namespace ui
