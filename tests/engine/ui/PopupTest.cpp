#include "engine/ui/Popup.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "tests/support/TestInterface.h"

using engine::Popup;
using engine::PopupState;

namespace {

struct PopupTest : testing::Test {
  Popup& Make(const char* stays) {
    engine::Object& window = ui.Add("window");
    window.SetActive(false);
    window.Add<engine::Canvas>();
    auto& popup = window.Add<Popup>();
    Set(popup, "stays", stays);
    return popup;
  }
  TestInterface ui;
};

}  // namespace

TEST_F(PopupTest, HiddenPopupIsDestroyedUnlessItStays) {
  const engine::Ref<Popup> gift = Make("false");
  gift->Show();
  EXPECT_EQ(gift->State(), PopupState::Showing);
  ui.Seconds(0.5);
  EXPECT_EQ(gift->State(), PopupState::Shown);
  gift->Hide();
  EXPECT_EQ(gift->State(), PopupState::Hiding);
  ui.Seconds(0.5);
  EXPECT_FALSE(gift);

  Popup& table = Make("true");
  for (int i = 0; i < 2; ++i) {
    table.Show(false);
    EXPECT_EQ(table.State(), PopupState::Shown);
    table.Hide(false);
    ui.Frames();
  }
}

TEST_F(PopupTest, PopupBlocksClicksBehindItWhileOpeningAndClosing) {
  engine::Button& behind = ui.AddElement<engine::Panel>("behind").Owner().Add<engine::Button>();
  Popup& table = Make("true");
  engine::Panel& cloth = table.Owner().AddChild("cloth").Add<engine::Panel>();
  engine::Button& bell = cloth.Owner().Add<engine::Button>();
  std::string clicked;
  const auto first = behind.OnClick.Connect([&] { clicked += "behind "; });
  const auto second = bell.OnClick.Connect([&] { clicked += "bell "; });
  const auto click = [&] {
    ui.Press(true);
    ui.Press(false);
    return std::exchange(clicked, {});
  };
  ui.Point({640, 360});
  EXPECT_EQ(click(), "behind ");
  table.Show();
  EXPECT_EQ(click(), "");
  ui.Seconds(0.3);
  EXPECT_EQ(ui.interface.Pointer().under.Get(), &cloth.Owner()) << "even if the pointer hasn't moved";
  EXPECT_EQ(click(), "bell ");
  table.Hide();
  EXPECT_EQ(click(), "");
  ui.Seconds(0.3);
  EXPECT_EQ(click(), "behind ");
}

TEST_F(PopupTest, InactivePopupClosesImmediately) {
  engine::Object& room = ui.Add("room");
  Popup& table = Make("true");
  table.Owner().SetParent(&room);
  table.Show(false);
  table.Hide();
  room.SetActive(false);
  EXPECT_EQ(table.State(), PopupState::Hidden) << "it was closing already";
  table.Show(false);
  table.Hide();
  EXPECT_EQ(table.State(), PopupState::Hidden);
}

TEST_F(PopupTest, OpeningPopupKeepsThePointerTargetForThisFrame) {
  const engine::Object& button = ui.AddElement<engine::Panel>("button").Owner();
  ui.Point({640, 360});
  ui.Press(true);
  Make("true").Show();
  EXPECT_EQ(ui.interface.Pointer().under.Get(), &button) << "the pointer's target only changes in the next frame";
}
