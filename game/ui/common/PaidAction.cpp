/*
 * Checks for materials first, then leaves the payment to shop::Payments, which gets the action as
 * a callback.
 */
#include "game/ui/common/PaidAction.h"

#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/shop/Payments.h"
#include "game/ui/common/Hero.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void PayFor(PaidAction payment) {
  if (!payment.hasMaterials) return app::Session<GuiManager>().ShowNotice(std::string(payment.missing));
  // The callback can run after PayFor has returned, so it owns the action and the sound.
  const auto proceed = [action = std::move(payment.action), sound = std::move(payment.sound)] {
    action();
    if (!sound.empty()) app::App::Service<presentation::SoundHandler>().RaiseEvent(sound);
  };
  app::Session<shop::Payments>().Charge({std::move(payment.reason), Hero().wallet, payment.price, proceed});
}

}  // namespace ui
