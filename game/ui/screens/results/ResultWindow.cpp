/*
 * Shared behaviour of windows that end a fight: a button back, a button on, and texts that name
 * the opponent and the place. ShowButtons decides which of the two exist and which is the main
 * one.
 */
#include "game/ui/screens/results/ResultWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerInput.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

void ResultWindow::Describe(engine::Description<ResultWindow>& d) {
  FIELDS(back, next);
}

void ResultWindow::Leave() {
  // Clicks the button instead of repeating its action, so leaving this way does the same as
  // pressing it.
  if (back && back->Owner().Need<engine::Button>().CanBePressed())
    engine::Click(back->Owner());
  else
    AskToQuit(Gui());
}

void ResultWindow::ShowButtons(const char* backText, const char* nextText, const char* whyNoNext) {
  const auto show = [](engine::Object& button, const std::string& text) {
    button.SetActive(!text.empty());
    button.Child("Text").Need<engine::Label>().SetText(Translate(text));
  };
  show(back->Owner(), backText);
  show(next->Owner(), nextText);
  next->Owner().Need<engine::Button>().SetDisabledReason(whyNoNext);

  const bool isBackAlone = *nextText == '\0';
  back->SetFlexible({isBackAlone ? 1.0f : 0.0f, 0});  // then it fills the row
  // The way back becomes the main button if there is no way on or if that one is disabled. With
  // both usable, it isn't.
  SetMain(back->Owner(), isBackAlone || *whyNoNext != '\0');
}

std::string ResultWindow::FormatText(const char* term) {
  const config::Location& location = *app::App::Game().Location();
  return Translate(term, location.EnemyName(), Translate(location.localeID));
}

}  // namespace ui
