#pragma once
#include "game/app/App.h"

namespace app {

// A service of the running session, by type. Throws if it doesn't exist.
//
// The main objects of the game are services, too. Some of them don't always exist:
//
//   creatures::HeroBody            the hero's body. Also exists between runs
//   combat::HeroStats              the stats of this body
//   creatures::Companion           the hero's companion, if they have one
//   run::Run, world::PlacedRooms   the current run and its rooms. Not before the first run
//   presentation::CameraControl    the camera. Only unit tests have none
//   ui::GuiManager                 the interface
template <class T>
T& Session() {
  return App::SessionServices().Get<T>();
}

// The same, but null if it doesn't exist or if there is no session. While a session loads, its services are created one
// after another.
template <class T>
T* FindInSession() {
  return App::HasGame() ? App::SessionServices().Find<T>() : nullptr;
}

}  // namespace app
