/*
 * Applies colours and styles to panels, buttons and labels according to what they show. The
 * functions remember nothing about earlier calls, so callers must call them again when the content
 * changes, and also for a button that loses its highlight.
 */
#include "game/ui/controls/Styles.h"

#include "engine/ui/Hotkey.h"
#include "game/presentation/RarityLook.h"

namespace ui {

void ShowColours(engine::Panel& panel, engine::Colour edge, engine::Colour top) {
  static const engine::Colour background = engine::Colour::FromHex("#1B1F2A");
  panel.SetEdge(edge);
  panel.SetFill(top, background);
  for (const char* name : {"Line", "Divider"}) {
    // Both children are optional, and a panel without them is still coloured.
    if (engine::Object* line = panel.Owner().Find(name)) line->Need<engine::Panel>().SetTint(edge.WithAlpha(0.5f));
  }
}

void ShowRarity(engine::Panel& panel, config::RarityEnum rarity) {
  const presentation::RarityLook& look = presentation::LookOf(rarity);
  ShowColours(panel, look.edge, look.panel);
}

void ShowFighter(engine::Panel& card, engine::Colour colour) {
  constexpr float faint = 0.35f;
  static const engine::Colour background = engine::Colour::FromHex("#171D2C");
  card.SetEdge(colour);
  card.SetFill(engine::Lerp(background, colour, faint), background);
}

void SetMain(engine::Object& button, bool isMain) {
  button.Need<engine::Panel>().SetStyle(isMain ? engine::PanelStyle::Main : engine::PanelStyle::Button);
  button.GetInSubtree<engine::Label>()->SetStyle(isMain ? engine::LabelStyle::Main : engine::LabelStyle::Button);
  // The key is taken away from a button that stops being the main one, or two buttons would answer
  // to Enter.
  if (auto* hotkey = button.Get<engine::Hotkey>()) hotkey->SetKey(isMain ? engine::Key::Enter : engine::Key::None);
}

void ShowFramed(engine::Label& label, std::string_view text) {
  // It's the parent that is hidden, so the label needs a frame of its own: whatever else is in
  // there disappears too.
  label.Owner().Parent()->SetActive(!text.empty());
  label.SetText(text);
}

void ShowChosen(engine::Object& button, bool isChosen, engine::PanelStyle usual) {
  static const engine::Colour bright = engine::Colour::FromHex("#F4E9D2"), quiet = engine::Colour::FromHex("#9AA6C2");
  button.Need<engine::Panel>().SetStyle(isChosen ? engine::PanelStyle::Chosen : usual);
  if (engine::Object* text = button.Find("Text")) text->Need<engine::Label>().SetTint(isChosen ? bright : quiet);
}

}  // namespace ui
