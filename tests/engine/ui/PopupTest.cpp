#include "engine/ui/Popup.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Hotkey.h"
#include "engine/ui/Panel.h"
#include "tests/support/TestInterface.h"

using engine::Popup;
using engine::PopupState;

namespace {

struct PopupTest : testing::Test {
  Popup& MakePopup() {
    engine::Object& window = ui.Add("window");
    window.SetActive(false);
    window.Add<engine::Canvas>();
    return window.Add<Popup>();
  }
  TestInterface ui;
};

}  // namespace

TEST_F(PopupTest, PopupCanBeShownAgain) {
  Popup& popup = MakePopup();
  for (int i = 0; i < 2; ++i) {
    popup.Show();
    EXPECT_EQ(popup.State(), PopupState::Showing);
    ui.Seconds(0.5);
    EXPECT_EQ(popup.State(), PopupState::Shown);
    popup.Hide();
    EXPECT_EQ(popup.State(), PopupState::Hiding);
    ui.Seconds(0.5);
    EXPECT_EQ(popup.State(), PopupState::Hidden);
  }
}

TEST_F(PopupTest, PopupBlocksClicksBehindItWhileOpeningAndClosing) {
  engine::Button& behind = ui.AddElement<engine::Panel>("behind").Owner().Add<engine::Button>();
  Popup& popup = MakePopup();
  engine::Panel& panel = popup.Owner().AddChild("panel").Add<engine::Panel>();
  engine::Button& inside = panel.Owner().Add<engine::Button>();
  std::string clicked;
  const auto first = behind.onPressed.Connect([&] { clicked += "behind "; });
  const auto second = inside.onPressed.Connect([&] { clicked += "inside "; });
  const auto click = [&] {
    ui.Press(true);
    ui.Press(false);
    return std::exchange(clicked, {});
  };
  ui.Point({640, 360});
  EXPECT_EQ(click(), "behind ");
  popup.Show();
  EXPECT_EQ(click(), "");
  ui.Seconds(0.5);
  EXPECT_EQ(ui.interface.Pointer().under.Get(), &panel.Owner()) << "even if the pointer hasn't moved";
  EXPECT_EQ(click(), "inside ");
  popup.Hide();
  EXPECT_EQ(click(), "");
  ui.Seconds(0.5);
  EXPECT_EQ(click(), "behind ");
}

TEST_F(PopupTest, PopupThatInterruptsThePlayerIgnoresTheirLastClicksButNoKeys) {
  Popup& popup = MakePopup();
  Set(popup, "interrupts", "true");
  engine::Object& panel = popup.Owner().AddChild("panel").Add<engine::Panel>().Owner();
  int presses = 0;
  const auto connection = panel.Add<engine::Button>().onPressed.Connect([&] { ++presses; });
  panel.Add<engine::Hotkey>().SetKey(engine::Key::Enter);
  popup.Show();
  ui.Seconds(0.3);
  ui.Point({640, 360});
  ui.Press(true);
  ui.Press(false);
  EXPECT_EQ(presses, 0);
  engine::Input::AddKey(engine::Key::Enter, true);
  ui.Frames(2);
  EXPECT_EQ(presses, 1);
}

TEST_F(PopupTest, InactivePopupClosesImmediately) {
  engine::Object& room = ui.Add("room");
  Popup& popup = MakePopup();
  popup.Owner().SetParent(&room);
  popup.Show();
  popup.Hide();
  room.SetActive(false);
  EXPECT_EQ(popup.State(), PopupState::Hidden) << "it was closing already";
  popup.Show();
  popup.Hide();
  EXPECT_EQ(popup.State(), PopupState::Hidden);
}

TEST_F(PopupTest, OpeningPopupKeepsThePointerTargetForThisFrame) {
  const engine::Object& button = ui.AddElement<engine::Panel>("button").Owner();
  ui.Point({640, 360});
  ui.Press(true);
  MakePopup().Show();
  EXPECT_EQ(ui.interface.Pointer().under.Get(), &button) << "the pointer's target only changes in the next frame";
}
