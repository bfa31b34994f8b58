#pragma once
#include <string_view>

#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/Rarity.h"

// Styles that several templates share, and that depend on what is being shown.
namespace ui {

// Colours a panel to match what it shows, along with its children called "Line" and "Divider". The panel needs the
// style "Thing".
void ShowColours(engine::Panel& panel, engine::Colour edge, engine::Colour top);
void ShowRarity(engine::Panel& panel, config::RarityEnum rarity);

// Colours the card of a fighter.
void ShowFighter(engine::Panel& card, engine::Colour colour);

// Highlights a button as the main one among several. If it has a Hotkey, this key is Enter while it is the main one.
void SetMain(engine::Object& button, bool isMain);

// Sets the text of a tag or a struck-out price. Its frame is hidden if the text is empty.
void ShowFramed(engine::Label& label, std::string_view text);

// Highlights the button for whatever is open or chosen; the others get their usual style.
void ShowChosen(engine::Object& button, bool isChosen, engine::PanelStyle usual);

}  // namespace ui
