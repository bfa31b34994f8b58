#pragma once

namespace engine {
class Object;
}

namespace tutorial {

// What covers the screen. The tutorial's own `overlay` is on top of everything else, and doesn't count.

// Whether something is in front of the control, so that the player can't press it.
bool IsCovered(const engine::Object& control, const engine::Object& overlay);

// Whether a window is open that darkens everything behind it. Screens such as the shop do, too.
bool IsWindowOpen(const engine::Object& overlay);

}  // namespace tutorial
