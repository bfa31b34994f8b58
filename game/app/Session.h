#pragma once
#include "game/app/App.h"
#include "game/app/Game.h"

namespace app {

// A service of the running session, by type.
template <class T>
T& Session() {
  return App::Game().Services.Get<T>();
}

}  // namespace app
