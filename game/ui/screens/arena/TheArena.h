/*
 * Shorthand through which screens reach the arena of the current session.
 */
#pragma once
#include "game/app/Session.h"
#include "game/arena/Arena.h"

namespace ui {

inline arena::Arena& TheArena() {
  return app::Session<arena::Arena>();
}

}  // namespace ui
