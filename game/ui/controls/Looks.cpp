/*
 * Applies shared styles and colours to panels, buttons and labels. The functions keep no state
 * about what they were given, so callers must call them again when the rarity, choice or text
 * changes.
 */
#include "game/ui/controls/Looks.h"

#include "game/presentation/RarityLook.h"

namespace ui {

void ShowRarity(engine::Panel& panel, config::RarityEnum rarity) {
  static const engine::Colour ground = engine::Colour::FromHex("#1B1F2A");
  const presentation::RarityLook& look = presentation::LookOf(rarity);
  panel.SetEdge(look.edge);
  panel.SetFill(look.panel, ground);
}

void ShowColour(engine::Panel& card, engine::Colour colour) {
  constexpr float faint = 0.35f;
  static const engine::Colour ground = engine::Colour::FromHex("#171D2C");
  card.SetEdge(colour);
  // The fill starts 35% of the way from the ground to the colour: a channel of 23 in the ground
  // and 255 in the colour gives about 104.
  card.SetFill(engine::Lerp(ground, colour, faint), ground);
}

void SetMain(engine::Object& button, bool isMain) {
  button.Need<engine::Panel>().SetStyle(isMain ? engine::PanelStyle::Main : engine::PanelStyle::Button);
  button.GetBelow<engine::Label>()->SetStyle(isMain ? engine::LabelStyle::Main : engine::LabelStyle::Button);
}

void ShowFramed(engine::Label& label, std::string_view text) {
  // The parent is the frame around the text, so hiding it removes the tag as a whole.
  label.Owner().Parent()->SetActive(!text.empty());
  label.SetText(text);
}

void ShowChosen(engine::Object& button, bool isChosen, engine::PanelStyle usual) {
  static const engine::Colour bright = engine::Colour::FromHex("#F4E9D2"), quiet = engine::Colour::FromHex("#9AA6C2");
  // The caller passes the usual style because the panel's own may already be Chosen and can't tell
  // what it was before.
  button.Need<engine::Panel>().SetStyle(isChosen ? engine::PanelStyle::Chosen : usual);
  if (engine::Object* text = button.Find("Text")) text->Need<engine::Label>().SetTint(isChosen ? bright : quiet);
}

}  // namespace ui
