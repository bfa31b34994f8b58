/*
 * Checks that clicks and keys are ignored for a moment when a button has appeared or changed under
 * the player's hands. Buttons append their name to `pressed`. Click and Press send the input, then
 * return that text and empty it, so an empty result means that nothing reacted.
 */
#include "engine/ui/Surprise.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Hotkey.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Popup.h"
#include "tests/support/TestInterface.h"

using engine::Key;
using engine::Panel;

namespace {

struct SurpriseTest : testing::Test {
  Panel& AddButton(const char* name, engine::Element* parent = nullptr) {
    Panel& panel = ui.AddElement<Panel>(name, parent);
    auto& button = panel.Owner().Add<engine::Button>();
    // The callback keeps the pointer and not a copy of the text, so `name` must outlive the
    // button. The tests pass string literals.
    connections.push_back(button.onPressed.Connect([this, name] { pressed += name; }));
    return panel;
  }
  std::string Click() {
    ui.Press(true);
    ui.Press(false);
    return std::exchange(pressed, {});
  }
  std::string Press(Key key) {
    engine::Input::AddKey(key, true);
    engine::Input::AddKey(key, false);
    ui.Frames(2);
    return std::exchange(pressed, {});
  }

  TestInterface ui;
  std::string pressed;
  std::vector<engine::Connection> connections;
};

}  // namespace

TEST_F(SurpriseTest, ButtonReactsToEachClickOnceThePlayerCanHaveNoticedIt) {
  Panel& first = AddButton("first");
  ui.Point({640, 360});
  for (int click = 0; click < 5; ++click) EXPECT_EQ(Click(), "first");

  Panel& second = AddButton("second");
  EXPECT_EQ(Click(), "") << "it has just appeared";
  ui.Seconds(0.4f);
  EXPECT_EQ(Click(), "second");

  engine::Interface::MarkAsNew(second.Owner());
  EXPECT_EQ(Click(), "") << "it does something else now";
  ui.Seconds(0.4f);

  second.SetPosition({300, 0});
  ui.Frames();
  EXPECT_EQ(Click(), "") << "now the first one is under the pointer again";
  // The panel was moved by 300, which puts it at 640 + 300 = 940. Here the pointer goes to the
  // button and not the button to the pointer, so there is no wait.
  ui.Point({940, 360});
  EXPECT_EQ(Click(), "second") << "the player has aimed at it";

  first.SetPosition({300, 0});
  second.SetPosition({0, 0});
  // The buttons have swapped places, so the first one is now at 940, where the pointer already
  // was. One more pixel doesn't count as aiming at it.
  ui.Point({941, 360});
  EXPECT_EQ(Click(), "") << "the pointer has also moved, but the button would be there without that";
}

TEST_F(SurpriseTest, KeysWaitUntilThePlayerCanHaveNoticedTheirWindow) {
  AddButton("hud").Owner().Add<engine::Hotkey>().SetKey(Key::E);
  engine::Object& window = ui.Add("window");
  window.SetActive(false);
  window.Add<engine::Canvas>();
  auto& popup = window.Add<engine::Popup>();
  Panel& panel = window.AddChild("panel").Add<Panel>();
  AddButton("ok", &panel).Owner().Add<engine::Hotkey>().SetKey(Key::Enter);

  EXPECT_EQ(Press(Key::E), "hud");
  popup.Show();
  ui.Seconds(0.2f);
  EXPECT_EQ(Press(Key::Enter), "");
  ui.Seconds(0.2f);
  for (int press = 0; press < 5; ++press) EXPECT_EQ(Press(Key::Enter), "ok");
  EXPECT_EQ(Press(Key::E), "") << "the window covers it";
  popup.Hide();
  EXPECT_EQ(Press(Key::E), "hud") << "although the window is still fading out";
}
