/*
 * Tests how developer panels share the screen, the keyboard and the pointer with the game. Frames
 * advances the world and its input, while PaintedVertices draws the interface; the tests call them
 * separately to imitate displays that are faster or slower than the world. Whether a panel is
 * visible is judged by the number of vertices painted. Two small test panels, opened with F7 and
 * F8, stand beside the bar that manages them.
 */
#include "engine/render/drawing/Painter.h"
#include "engine/ui/Button.h"
#include "engine/ui/Hotkey.h"
#include "engine/ui/Panel.h"
#include "game/devtools/panels/ConsolePanel.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TestInterface.h"

namespace {

// With the key as a template argument, the panels for F7 and F8 are two different component types.
template <engine::Key key>
struct TestPanel : devtools::DeveloperPanel {
  TestPanel() : DeveloperPanel("Test", key) {}
  void Show() override {
    // Thrown before any control is drawn, while the panel is being painted.
    if (isBroken) throw std::runtime_error("The panel is broken");
    engine::DeveloperGui::Slider("value [1]", value, 0, 10);
    engine::DeveloperGui::Field("text", text);
  }

  bool isBroken = false;
  float value = 0;
  std::string text;
};

struct PanelsTest : testing::Test, TestInterface {
  // Press and release get frames of their own, so typing the same key twice gives two presses.
  void Type(engine::Key key) {
    engine::Input::AddKey(key, true);
    Frames();
    engine::Input::AddKey(key, false);
    Frames();
  }
  // A new window only becomes visible in the second frame.
  size_t PaintedVertices() {
    painter.Start({1280, 720});
    interface.Paint(painter);
    return painter.Vertices().size();
  }
  // Opens the first panel and presses its text field.
  void EditText() {
    Frames();
    Type(engine::Key::F7);
    PaintedVertices();
    // This point is on the text field below the slider, so it depends on the controls in Show and
    // their order.
    Point({60, 588});
    PaintedVertices();
    for (const bool down : {true, false}) {
      Press(down);
      PaintedVertices();
    }
  }

  engine::Painter painter;
  engine::Object& tools = Add("Tools");
  devtools::PanelBar& enabler = tools.Add<devtools::PanelBar>();
  TestPanel<engine::Key::F7>& first = tools.Add<TestPanel<engine::Key::F7>>();
  TestPanel<engine::Key::F8>& second = tools.Add<TestPanel<engine::Key::F8>>();
};

}  // namespace

TEST_F(PanelsTest, OnlyOnePanelIsOpenAndItTakesThePointer) {
  Frames();
  EXPECT_EQ(PaintedVertices(), 0u);
  Type(engine::Key::F7);
  EXPECT_TRUE(first.IsEnabled());
  PaintedVertices();
  EXPECT_GT(PaintedVertices(), 0u);

  Type(engine::Key::F8);
  EXPECT_FALSE(first.IsEnabled());
  // Opening the second panel closes the first without giving the pointer back to the game; that
  // happens when the last one closes.
  EXPECT_TRUE(enabler.gui.takesPointer);
  Type(engine::Key::F8);
  EXPECT_FALSE(second.IsEnabled());
  EXPECT_FALSE(enabler.gui.takesPointer);
}

TEST_F(PanelsTest, TypedTextIsNotRepeatedOnFastDisplays) {
  EditText();
  engine::Input::AddTyped("key");
  Frames();
  // Three paints follow a single world frame. If each of them took the typed text again, the field
  // would hold "keykeykey".
  for (int i = 0; i < 3; ++i) PaintedVertices();
  EXPECT_EQ(first.text, "key");
}

TEST_F(PanelsTest, TypingDoesNotPressHotkeysOfTheGame) {
  auto& button = AddElement<engine::Panel>("button").Owner().Add<engine::Button>();
  button.Owner().Add<engine::Hotkey>().SetKey(engine::Key::Digit1);
  int presses = 0;
  const auto connection = button.onPressed.Connect([&] { ++presses; });
  // The field now has the keyboard, so the digit belongs to the text and not to the hotkey.
  EditText();
  Type(engine::Key::Digit1);
  EXPECT_EQ(presses, 0);
  Type(engine::Key::F7);  // closes the panel
  // Painting without the panel lets the interface notice that the field is gone and give the
  // keyboard back.
  for (int i = 0; i < 2; ++i) PaintedVertices();
  Type(engine::Key::Digit1);
  EXPECT_EQ(presses, 1);
}

// The world still has 60 frames a second, but only 15 of them are drawn.
TEST_F(PanelsTest, FrameRateTurnsRedIfTheDisplayCannotKeepUp) {
  enabler.Enable();
  for (int i = 0; i < 30; ++i) {
    // Four world frames for each drawn one: 120 against 30, or two seconds of the world.
    Frames(4);
    PaintedVertices();
  }
  // Vertices hold premultiplied colours, so plain red has to be converted before it can be
  // compared.
  const auto red = engine::Painter::Premultiplied(engine::colours::red);
  EXPECT_GT(std::ranges::count(painter.Vertices(), red, &engine::PaintVertex::colour), 0);
}

TEST_F(PanelsTest, ErrorInAPanelAffectsOnlyOneFrame) {
  Frames();
  Type(engine::Key::F7);
  first.isBroken = true;
  ExpectLog("The panel is broken");
  // The exception must end up in the log and not leave Paint, or the test would stop here.
  PaintedVertices();
  first.isBroken = false;
  // Two good paints are needed, since a new window is invisible in its first.
  PaintedVertices();
  EXPECT_GT(PaintedVertices(), 0u);
}

TEST_F(PanelsTest, LoggedErrorIsShownUntilItIsSkipped) {
  tools.Add<devtools::ConsolePanel>();
  Frames();
  ExpectLog("Nobody has the key");
  engine::WriteLog(engine::LogKind::Error, "Nobody has the key");
  // No key was pressed: the logged error alone brings up the console.
  PaintedVertices();
  EXPECT_GT(PaintedVertices(), 0u);

  Point({665, 583});  // the button "SKIP"
  Press(true);
  PaintedVertices();
  Press(false);
  PaintedVertices();
  // Nothing may be painted any more once the press and release have been handled.
  EXPECT_EQ(PaintedVertices(), 0u);
}
