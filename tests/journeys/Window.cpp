#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/input/Input.h"
#include "engine/input/WindowEvents.h"
#include "engine/scene/World.h"

using engine::Input;

// Events as the desktop sends them, counted from the top left.
TEST(Window, PassesOnKeysAndPointer) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  engine::World world(true);
  const engine::Window window("test", {640, 360});
  SDL_Event key{.type = SDL_KEYDOWN};
  key.key.keysym.scancode = SDL_SCANCODE_Q;
  SDL_PushEvent(&key);
  SDL_Event press{.type = SDL_MOUSEBUTTONDOWN};
  press.button.button = SDL_BUTTON_LEFT;
  press.button.x = 100;
  press.button.y = 60;
  SDL_PushEvent(&press);

  engine::ReadWindowEvents(window);
  Input::Advance();
  EXPECT_TRUE(Input::WentDown(engine::Key::Q));
  EXPECT_TRUE(Input::PointerWentDown());
  EXPECT_EQ(Input::Pointer(), (engine::Vector2{100, 300}));
}
