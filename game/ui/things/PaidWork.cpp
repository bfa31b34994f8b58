/*
 * Checks materials first, so that nobody is charged for work that can't be done, then hands the
 * work to the payment as a callback.
 */
#include "game/ui/things/PaidWork.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/shop/Payments.h"
#include "game/ui/things/Hero.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

void PayFor(PaidWork asked) {
  if (!asked.hasMaterials) return app::App::Game().Gui()->ShowNotice(std::string(asked.missing));
  // Owns its copies of work and sound, because it may run after PayFor has returned.
  const auto doIt = [work = std::move(asked.work), sound = std::move(asked.sound)] {
    work();
    if (!sound.empty()) app::App::Service<presentation::SoundHandler>().RaiseEvent(sound);
  };
  app::Session<shop::Payments>().Charge(
      {std::move(asked.reason), Hero(), config::CurrencyEnum::Soft, asked.price, doIt});
}

}  // namespace ui
