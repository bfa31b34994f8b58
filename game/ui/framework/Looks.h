#pragma once
#include "engine/ui/Panel.h"

// Looks that several templates share, and that change with what is shown.
namespace ui {

// Of several buttons, one stands for what is open. The others have the style of their kind.
void ShowChosen(engine::Object& button, bool isChosen, engine::PanelStyle usual);

}  // namespace ui
