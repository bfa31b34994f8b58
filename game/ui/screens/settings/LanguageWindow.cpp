/*
 * Offers the languages as tabs and passes the selected one to the localisation service on Apply.
 */
#include "game/ui/screens/settings/LanguageWindow.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/presentation/texts/Localisation.h"

namespace ui {

using presentation::Localisation;

void LanguageWindow::Describe(engine::Description<LanguageWindow>& d) {
  FIELDS(languages);
  FUNCTIONS(Apply);
}

void LanguageWindow::Open() {
  // Done at each opening, so a selection that was never applied gives way to the current language.
  languages->SelectTabSilently(app::App::Service<Localisation>().CurrentLanguage());
  Window::Open();
}

void LanguageWindow::Apply() {
  app::App::Service<Localisation>().ChangeLanguage(languages->Selected());
  Close();
}

}  // namespace ui
