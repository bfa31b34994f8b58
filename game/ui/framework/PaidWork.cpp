/*
 * Turns a request for paid work into either a message about what is missing or a charge in soft
 * currency. Materials are checked first, so no charge is started for work that can't be done.
 */
#include "game/ui/framework/PaidWork.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/model/account/Data.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/shop/Payments.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/MessageWindowView.h"

namespace ui {

void PayFor(PaidWork asked) {
  if (!asked.hasMaterials) {
    app::App::Game().Gui()->ShowPopup<MessageWindowView>(MessageWindow{.Title = "uilabel_global_oops",
                                                                       .Description = std::string(asked.missing),
                                                                       .CancelButtonText = "uilabel_global_close",
                                                                       .OnCancel = [] {}});
    return;
  }
  // The lambda owns the work and its sound, because `asked` ends with this function while the
  // callback may be called later.
  const auto doIt = [work = std::move(asked.work), sound = std::move(asked.sound)] {
    work();
    if (!sound.empty()) app::App::Service<presentation::SoundHandler>().RaiseEvent(sound);
  };
  app::App::Game().Services.Get<shop::Payments>().Charge(
      {std::move(asked.reason), app::App::Data().Hero(), config::CurrencyEnum::Soft, asked.price, doIt});
}

}  // namespace ui
