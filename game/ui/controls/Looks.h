#pragma once
#include <string_view>

#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/Rarity.h"

// Looks that several templates share, and that change with what is shown.
namespace ui {

// Gives a panel the colours of the thing of which it tells, and the lines in it that are called "Line" or "Divider",
// too. Its style is Thing.
void ShowColours(engine::Panel& panel, engine::Colour edge, engine::Colour top);
void ShowRarity(engine::Panel& panel, config::RarityEnum rarity);

// Gives the card of a fighter his colour.
void ShowFighter(engine::Panel& card, engine::Colour colour);

// Of several buttons in a list, one can be the main one.
void SetMain(engine::Object& button, bool isMain);

// Writes the text of a tag or a struck-out price, which shows only while it says something.
void ShowFramed(engine::Label& label, std::string_view text);

// Of several buttons, one stands for what is open or chosen. The others have the style of their kind.
void ShowChosen(engine::Object& button, bool isChosen, engine::PanelStyle usual);

}  // namespace ui
