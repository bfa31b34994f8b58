#pragma once

namespace ui {

class GuiManager;

// Shows a message whenever a payment or a video isn't possible, whatever screen the player is on.
void ListenToShop(GuiManager& gui);

}  // namespace ui
