#include "game/ui/screens/settings/LanguageWindow.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/presentation/texts/LocalizationModel.h"

namespace ui {

using presentation::LocalizationModel;

void LanguageWindow::Describe(engine::Description<LanguageWindow>& d) {
  FIELDS(languages);
  OPERATIONS(Apply);
}

void LanguageWindow::Refresh() {
  languages->SelectTabSilently(app::App::Service<LocalizationModel>().CurrentLanguage());
}

void LanguageWindow::Apply() {
  app::App::Service<LocalizationModel>().ChangeLanguage(languages->Selected());
  Close();
}

}  // namespace ui
