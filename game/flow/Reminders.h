#pragma once

namespace flow {

void RemindLater();  // of the hero's world, while the game is closed

}  // namespace flow
