/*
 * Stores a changed picture size before raising the event, so that handlers calling Size get the
 * new one.
 */
#include "engine/render/Screen.h"

#include "engine/core/PerWorld.h"

namespace engine {

void Screen::Resize(Vector2 pixels) {
  if (pixels == size) return;
  size = pixels;
  OnResized().RaiseEach();
}

Event<>& Screen::OnResized() {
  static PerWorld<Event<>> resized;
  return *resized;
}

}  // namespace engine
