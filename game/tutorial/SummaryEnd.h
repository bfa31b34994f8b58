#pragma once

namespace tutorial {

// At the end of a lesson, a summary fills the screen. It ends by itself after a while, or earlier if the player presses
// anything.
bool IsSummaryOver(float time);  // seconds since it appeared

}  // namespace tutorial
