/*
 * Drives a popup through its states, with `ui.Seconds` as the clock. Show and Hide only begin a
 * transition, and the state becomes Shown or Hidden once time has passed. A popup below an
 * inactive parent doesn't wait for that and is hidden at once.
 */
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

TEST_F(PopupTest, InactivePopupClosesImmediately) {
  engine::Object& room = ui.Add("room");
  Popup& popup = MakePopup();
  // The popup has to hang below the room, because the test switches off the room and not the
  // window itself.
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
  // No frame runs between Show and the check, so the pointer still refers to the button.
  MakePopup().Show();
  EXPECT_EQ(ui.interface.Pointer().under.Get(), &button) << "the pointer's target only changes in the next frame";
}
