/*
 * Asks for a rating at most until the player has followed the link to the store once. Open checks
 * the store address and the flag in the player's record, and OnGoRate sets that flag.
 */
#include "game/ui/screens/settings/RateusWindows.h"

#include "engine/data/ServiceSettings.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/PlayerActions.h"
#include "game/model/account/Data.h"
#include "game/model/save/Save.h"
#include "game/ui/controls/BrowserLink.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

static std::string StorePage() {
  return app::App::Service<engine::ServiceSettings>().Get("StorePage", "address");
}

void RateusWindows::Describe(engine::Description<RateusWindows>& d) {
  OPERATIONS(OnGoRate);
}

void RateusWindows::Open() {
  // Reports the closing even though nothing opens, so the RatingClosed action comes in this case
  // too.
  if (StorePage().empty() || app::App::Data().Player().Record().RateUs)
    OnClosed();
  else
    Window::Open();
}

void RateusWindows::OnGoRate() {
  // Set on the way to the store, so it records the visit and not whether a rating was given.
  app::App::Data().Player().Record().RateUs = true;
  app::App::Data().Context().MarkChanged();
  Close();
  ShowPage(Gui(), StorePage());
}

void RateusWindows::OnClosed() {
  Gui().ReportAction(app::actions::RatingClosed);
}

}  // namespace ui
