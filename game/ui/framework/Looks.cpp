/*
 * Switches a button between the chosen and its usual look. The button needs a Panel and an object
 * named Text with a Label.
 */
#include "game/ui/framework/Looks.h"

#include "engine/ui/Label.h"

namespace ui {

void ShowChosen(engine::Object& button, bool isChosen, engine::PanelStyle usual) {
  static const engine::Colour bright = engine::Colour::FromHex("#F4E9D2"), quiet = engine::Colour::FromHex("#9AA6C2");
  button.Need<engine::Panel>().SetStyle(isChosen ? engine::PanelStyle::Chosen : usual);
  button.Find("Text")->Need<engine::Label>().SetTint(isChosen ? bright : quiet);
}

}  // namespace ui
