/*
 * Sends the player to the store page from the service settings and remembers this in the account's
 * record, which Open checks the next time.
 */
#include "game/ui/screens/settings/RatingWindow.h"

#include "engine/data/ServiceSettings.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/ui/controls/BrowserLink.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

static std::string StorePage() {
  return app::App::Service<engine::ServiceSettings>().Get("StorePage", "address");
}

void RatingWindow::Describe(engine::Description<RatingWindow>& d) {
  FUNCTIONS(OnGoRate);
}

void RatingWindow::Open() {
  const bool canRate = !StorePage().empty() && !app::App::SavedGame().Account().Record().rateUs;
  // Otherwise, the call ends without any effect.
  if (canRate) Window::Open();
}

void RatingWindow::OnGoRate() {
  // This marks the visit, not a rating: the flag is set before the page is shown.
  app::App::SavedGame().Account().Record().rateUs = true;
  app::App::SavedGame().Context().MarkChanged();
  Close();
  ShowPage(Gui(), StorePage());
}

}  // namespace ui
