#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/input/Input.h"
#include "engine/input/WindowEvents.h"
#include "engine/scene/World.h"
#include "tests/support/PlayedGame.h"

using engine::Input;

// Events as the desktop sends them, with the origin at the top left.
TEST(Window, PassesOnKeysAndPointer) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  engine::World world(true);
  engine::Window window("test", {640, 360});
  SDL_Event key{.type = SDL_KEYDOWN};
  key.key.keysym.scancode = SDL_SCANCODE_Q;
  SDL_PushEvent(&key);
  SDL_Event press{.type = SDL_MOUSEBUTTONDOWN};
  press.button.button = SDL_BUTTON_LEFT;
  press.button.x = 100;
  press.button.y = 60;
  SDL_PushEvent(&press);
  SDL_Event edit{.type = SDL_KEYDOWN};
  edit.key.keysym.scancode = SDL_SCANCODE_BACKSPACE;
  SDL_PushEvent(&edit);
  edit.key.repeat = 1;
  SDL_PushEvent(&edit);
  edit.key.keysym.scancode = SDL_SCANCODE_A;
  edit.key.keysym.mod = KMOD_LCTRL;
  SDL_PushEvent(&edit);

  engine::ReadWindowEvents(window);
  Input::Advance();
  EXPECT_TRUE(Input::WentDown(engine::Key::Q));
  EXPECT_TRUE(Input::PointerWentDown());
  EXPECT_EQ(Input::Pointer(), (engine::Vector2{100, 300}));
  EXPECT_EQ(Input::Typed(), "\b\b\1") << "a held key repeats";
}

TEST(Window, FillsTheScreenWithAltAndEnterAndRemembersIt) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  PlayedGame game({});
  const auto fillsScreen = [&game] {
    game.Play(0.1);
    return (SDL_GetWindowFlags(SDL_GL_GetCurrentWindow()) & SDL_WINDOW_FULLSCREEN) != 0;
  };
  EXPECT_FALSE(fillsScreen());
  SDL_Event key{.type = SDL_KEYDOWN};
  key.key.keysym.scancode = SDL_SCANCODE_RETURN;
  key.key.keysym.mod = KMOD_LALT;
  SDL_PushEvent(&key);
  EXPECT_TRUE(fillsScreen());
  EXPECT_FALSE(Input::Held(engine::Key::Enter)) << "the shortcut presses no button";
  game.StartAgain();
  EXPECT_TRUE(fillsScreen());
}

TEST(Window, IsPaintedAnewWhenItIsUncoveredWhileTheGameStandsStill) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  PlayedGame game({.controls = true});  // a loading screen would be drawn less often
  game.Play(0.1);
  int pictures = 0;
  const auto counting = engine::Interface::Current().OnPainted.Connect([&](engine::Painter&) { ++pictures; });
  const auto picturesAfter = [&](SDL_WindowEventID what) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = static_cast<Uint8>(what);
    SDL_PushEvent(&event);
    pictures = 0;
    for (int i = 0; i < 5; ++i) game.Frame();
    return pictures;
  };
  EXPECT_EQ(picturesAfter(SDL_WINDOWEVENT_FOCUS_LOST), 1) << "it pauses immediately";
  EXPECT_EQ(picturesAfter(SDL_WINDOWEVENT_EXPOSED), 1);
  picturesAfter(SDL_WINDOWEVENT_FOCUS_GAINED);
  game.PlayUntil("more frames", 5, [&] { return pictures > 1; });
}
