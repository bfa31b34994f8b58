#pragma once

namespace ui {

class GuiManager;

// Says what stands in the way of a payment or a video, wherever the player is.
void FollowShop(GuiManager& gui);

}  // namespace ui
