#pragma once

namespace engine {
class Object;
}

namespace tutorial {

// What covers the screen. The tutorial's own `overlay` is on top of everything else, and doesn't count.

// Whether something is in front of the control, so that the player can't press it.
bool IsCovered(const engine::Object& control, const engine::Object& overlay);

// Whether a window or a screen such as the shop is open. Both darken everything behind them.
bool IsWindowOpen(const engine::Object& overlay);

}  // namespace tutorial
