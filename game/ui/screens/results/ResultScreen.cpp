/*
 * Copies the texts of a Result into labels and a button, then opens the Popup on the same object.
 * The texts are set before the popup is shown, so it doesn't open with those of an earlier result.
 */
#include "game/ui/screens/results/ResultScreen.h"

#include "engine/scene/Description.h"
#include "game/ui/framework/UIView.h"

namespace ui {

void ResultScreen::Describe(engine::Description<ResultScreen>& d) {
  d.Field("title", &ResultScreen::title);
  d.Field("line", &ResultScreen::line);
  d.Field("choice", &ResultScreen::choice);
  d.Field("button", &ResultScreen::button);
}

void ResultScreen::Show(const Result& result) {
  title->SetText(result.title);
  line->SetText(result.line);
  choice->SetText(result.choice);
  button->Owner().Need<UIView>().SetViewName(result.answer);
  Owner().Need<engine::Popup>().Show();
}

void ResultScreen::Hide() {
  Owner().Need<engine::Popup>().Hide(false);
}

}  // namespace ui
