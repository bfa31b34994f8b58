/*
 * Pushes SDL events into the queue, or changes a window directly, and checks how the engine
 * responds. Tests without a game have to read the window's events and then advance the input
 * before they query it; those with a game leave this to its frames. Every test selects the
 * offscreen driver first, because SDL looks at that variable when its video starts.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/input/Input.h"
#include "engine/input/WindowEvents.h"
#include "tests/bots/GameDriver.h"
#include "tests/support/TestWorld.h"

using engine::Input;

// `SDL_Event{.type = type}` would leave all other members undefined, because it's a union.
static SDL_Event EventOf(Uint32 type) {
  SDL_Event event{};
  event.type = type;
  return event;
}

// Events as the desktop sends them, with the origin at the top left.
TEST(Window, KeyAndMouseEventsReachTheGame) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  TestWorld world;
  engine::Window window("test", {640, 360});
  SDL_Event key = EventOf(SDL_KEYDOWN);
  // The symbol stays zero here, so the key has to be recognised by its position alone.
  key.key.keysym.scancode = SDL_SCANCODE_Q;
  SDL_PushEvent(&key);
  SDL_Event press = EventOf(SDL_MOUSEBUTTONDOWN);
  press.button.button = SDL_BUTTON_LEFT;
  press.button.x = 100;
  press.button.y = 0;
  SDL_PushEvent(&press);
  SDL_Event edit = EventOf(SDL_KEYDOWN);
  edit.key.keysym.scancode = SDL_SCANCODE_BACKSPACE;
  SDL_PushEvent(&edit);
  // SDL copies an event when it is pushed, so the same variable can be altered and pushed again.
  edit.key.repeat = 1;
  SDL_PushEvent(&edit);
  edit.key.keysym.scancode = SDL_SCANCODE_A;
  edit.key.keysym.mod = KMOD_LCTRL;
  SDL_PushEvent(&edit);

  engine::ReadWindowEvents(window);
  Input::Advance();
  EXPECT_TRUE(Input::WentDown(engine::Key::Q));
  EXPECT_TRUE(Input::PointerWentDown());
  // The middle of the pixel at 100, 0 is half a pixel from its edges. Counted from the bottom of a
  // window 360 high, that is 360 - 0.5 = 359.5.
  EXPECT_EQ(Input::Pointer(), (engine::Vector2{100.5f, 359.5f})) << "the topmost row is inside the window";
  // One entry for the first press, one for its repetition and one for Ctrl+A.
  EXPECT_EQ(Input::Typed(), (std::string{Input::backspace, Input::backspace, Input::selectAll}))
      << "a held key repeats";
}

TEST(Window, DraggingEndsWhenTheWindowLosesFocus) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  TestWorld world;
  engine::Window window("test", {640, 360});
  SDL_Event press = EventOf(SDL_MOUSEBUTTONDOWN);
  press.button.button = SDL_BUTTON_LEFT;
  SDL_PushEvent(&press);
  engine::ReadWindowEvents(window);
  Input::Advance();
  EXPECT_TRUE(Input::PointerHeld());

  // No release of the button is ever pushed, so only the loss of focus can end the press.
  SDL_Event focus = EventOf(SDL_WINDOWEVENT);
  focus.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
  SDL_PushEvent(&focus);
  engine::ReadWindowEvents(window);
  Input::Advance();
  EXPECT_FALSE(Input::PointerHeld());
}

TEST(Window, LettersFollowTheKeyboardLayout) {
  const struct {
    const char* layout;
    // The symbol decides if it is a Latin letter, as in the first row. The ampersand and the
    // Cyrillic letter name no such key, so there the position decides.
    SDL_Scancode position;
    SDL_Keycode symbol;
    engine::Key key;
  } presses[] = {
      {"French", SDL_SCANCODE_A, SDLK_q, engine::Key::Q},
      {"French", SDL_SCANCODE_1, SDLK_AMPERSAND, engine::Key::Digit1},
      {"Russian", SDL_SCANCODE_Q, U'й', engine::Key::Q},
  };
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  for (const auto& press : presses) {
    // A new world and window for each row: the first and the last both expect Q, and a key left
    // over from one mustn't satisfy the other.
    TestWorld world;
    engine::Window window("test", {640, 360});
    SDL_Event event = EventOf(SDL_KEYDOWN);
    event.key.keysym.scancode = press.position;
    event.key.keysym.sym = press.symbol;
    SDL_PushEvent(&event);
    engine::ReadWindowEvents(window);
    Input::Advance();
    EXPECT_TRUE(Input::WentDown(press.key)) << press.layout;
  }
}

TEST(Window, AltEnterMakesTheWindowFullScreenAndIsRemembered) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  GameDriver game({});
  // Plays first, so that an event pushed just before takes effect. It asks for the current window
  // each time instead of keeping a pointer, which makes it usable after the restart too.
  const auto isFullScreen = [&game] {
    game.Play(0.1);
    return (SDL_GetWindowFlags(SDL_GL_GetCurrentWindow()) & SDL_WINDOW_FULLSCREEN) != 0;
  };
  EXPECT_FALSE(isFullScreen());
  SDL_Event key = EventOf(SDL_KEYDOWN);
  key.key.keysym.scancode = SDL_SCANCODE_RETURN;
  key.key.keysym.mod = KMOD_LALT;
  SDL_PushEvent(&key);
  EXPECT_TRUE(isFullScreen());
  EXPECT_FALSE(Input::Held(engine::Key::Enter)) << "the shortcut presses no button";
  game.Restart();
  EXPECT_TRUE(isFullScreen());
}

TEST(Window, FitsOnScreenSmallerThanItsMinimumSize) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  engine::Window window("test", {1920, 1080});
  window.SetMinimumSize({1600, 900});
  window.ShrinkToScreen();
  SDL_Rect screen;
  ASSERT_EQ(SDL_GetDisplayUsableBounds(0, &screen), 0);
  // Makes sure that the test means something: on a wider screen the minimum width would fit
  // anyway.
  EXPECT_LT(screen.w, 1600);
  EXPECT_EQ(window.Pixels(), (engine::Vector2{static_cast<float>(screen.w), static_cast<float>(screen.h)}));
}

TEST(Window, LeavesFullScreenOntoAConnectedScreen) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  engine::Window window("test", {640, 360});
  SDL_SetWindowPosition(window.Handle(), 5000, 100);  // where a second screen was
  // Going to full screen and back makes the window return to a position, and the one it had lies
  // outside the only screen checked here.
  window.SetFullscreen(true);
  window.SetFullscreen(false);
  SDL_Rect screen;
  ASSERT_EQ(SDL_GetDisplayBounds(0, &screen), 0);
  SDL_Point corner;
  SDL_GetWindowPosition(window.Handle(), &corner.x, &corner.y);
  EXPECT_TRUE(SDL_PointInRect(&corner, &screen)) << corner.x << ", " << corner.y;
}

TEST(Window, PausedWindowIsRedrawnWhenUncovered) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  GameDriver game({.controls = true});  // shows a page with controls; a loading screen would be drawn less often
  game.Play(0.1);
  int frames = 0;
  const auto connection = engine::Interface::Current().onPainted.Connect([&](engine::Painter&) { ++frames; });
  const auto framesAfter = [&](SDL_WindowEventID windowEvent) {
    SDL_Event event = EventOf(SDL_WINDOWEVENT);
    event.window.event = static_cast<Uint8>(windowEvent);
    SDL_PushEvent(&event);
    // Reset after the push and before the first frame, so the result covers just the five frames
    // below.
    frames = 0;
    for (int i = 0; i < 5; ++i) game.Frame();
    return frames;
  };
  EXPECT_EQ(framesAfter(SDL_WINDOWEVENT_FOCUS_LOST), 1) << "it pauses immediately";
  // The window still has no focus: being uncovered earns it a single picture, but doesn't end the
  // pause.
  EXPECT_EQ(framesAfter(SDL_WINDOWEVENT_EXPOSED), 1);
  // The result is ignored, because the game may need longer than five frames to resume. The count
  // goes on below, and has to exceed the one picture that a mere redraw would give.
  framesAfter(SDL_WINDOWEVENT_FOCUS_GAINED);
  game.PlayUntil("more frames", 5, [&] { return frames > 1; });
}
