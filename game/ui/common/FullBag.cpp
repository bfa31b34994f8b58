#include "game/ui/common/FullBag.h"

#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/model/account/SavedGame.h"
#include "game/model/loot/LootPiece.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

void AskIfBagIsTooFull(const std::vector<config::RarityEnum>& gear, std::function<void()> proceed) {
  if (HasRoomFor(gear, app::App::SavedGame().Account())) return proceed();
  app::Session<GuiManager>().ShowPopup<MessageWindow>(Message{.Title = "uilabel_global_oops",
                                                              .Description = "uilabel_global_notenough_spacefull",
                                                              .ConfirmButtonText = "yes",
                                                              .CancelButtonText = "no",
                                                              .OnConfirm = std::move(proceed),
                                                              .OnCancel = [] {}});
}

}  // namespace ui
