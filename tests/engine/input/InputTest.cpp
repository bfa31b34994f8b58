/*
 * Checks how Input turns events into the state of a frame. The Add functions only queue events;
 * the state that WentDown, Held, Released and IsUsed report changes when TestInterface runs a
 * frame, so each test adds events, runs frames and then asks.
 */
#include "engine/input/Application.h"
#include "engine/input/Input.h"

#include "tests/support/TestInterface.h"

using engine::Input;
using engine::Key;

TEST(InputTest, QuickTapsAreNotLost) {
  TestInterface ui;
  Input::AddKey(Key::Q, true);
  Input::AddKey(Key::Q, false);
  // Press and release came within one frame, so they are spread over two: this one shows the
  // press, the next one the release.
  ui.Frames();
  EXPECT_TRUE(Input::WentDown(Key::Q));
  EXPECT_FALSE(Input::Released(Key::Q));
  ui.Frames();
  EXPECT_TRUE(Input::Released(Key::Q));
  EXPECT_FALSE(Input::Held(Key::Q));
}

// Each tap takes two frames. While a key has a tap waiting, further taps of it are dropped.
TEST(InputTest, SlowFramesDontDelayRapidKeyPresses) {
  TestInterface ui;
  for (int tap = 0; tap < 40; ++tap) {
    const Key key = tap % 2 ? Key::Digit1 : Key::Digit2;
    Input::AddKey(key, true);
    Input::AddKey(key, false);
  }
  // Of the 20 taps of each key only the waiting one is kept, so three frames are enough for both
  // keys.
  for (int frame = 0; frame < 3; ++frame) ui.Frames();
  EXPECT_FALSE(Input::Pending());
  EXPECT_FALSE(Input::Held(Key::Digit1) || Input::Held(Key::Digit2));
}

TEST(InputTest, OnlyPressesShowThatThePlayerIsThere) {
  TestInterface ui;
  constexpr void (*inputs[])() = {
      [] { Input::AddKey(Key::Q, true); }, [] { Input::AddPress(true); }, [] { Input::AddSignOfLife(); },
      [] { Input::AddSignOfLife(); },  // also the second time, although nothing is released in between
  };
  for (const auto use : inputs) {
    ui.Frames();
    // Q is still down after the first case, so this also shows that holding a key doesn't count as
    // use.
    EXPECT_FALSE(Input::IsUsed());
    use();
    ui.Frames();
    EXPECT_TRUE(Input::IsUsed());
  }
  Input::AddKey(Key::Q, false);
  Input::AddTyped("q");
  Input::AddPointer({1, 2});
  Input::AddWheel(1);
  ui.Frames();
  EXPECT_FALSE(Input::IsUsed()) << "all of this also happens if nobody is there";
}

TEST(InputTest, EscapeIsConsumedOnce) {
  TestInterface ui;
  Input::AddKey(Key::Escape, true);
  ui.Frames();
  EXPECT_FALSE(Input::ConsumeEscape()) << "it counts when it is released";
  Input::AddKey(Key::Escape, false);
  ui.Frames();
  EXPECT_TRUE(Input::ConsumeEscape());
  EXPECT_FALSE(Input::ConsumeEscape());
}

TEST(ApplicationTest, OnlyWebPagesCanBeOpened) {
  // The last address starts with "https" but has another scheme, so comparing only the first
  // letters wouldn't be enough.
  for (const char* address : {"", "file:///etc/passwd", "mailto:king@example.org", "httpsx://example.org"}) {
    EXPECT_THROW((void)engine::Application::OpenWebPage(address), std::runtime_error) << address;
  }
}
