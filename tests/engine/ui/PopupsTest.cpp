/*
 * Covers popups made from templates: opening and closing them, the clicks they hold back and the
 * queue that shows them in turn. The fixture writes two small templates into a temporary folder,
 * which `popups` reaches through `assets`. Gift is destroyed once it is hidden, while Table has
 * `stays` set and can be shown repeatedly through the same reference.
 */
#include "engine/ui/Popups.h"

#include <fstream>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Panel.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestInterface.h"

using engine::Popup;
using engine::PopupState;

namespace {

struct Windows : TempFolder {
  Windows() {
    engine::RegisterInterface();
    std::filesystem::create_directories(path / "templates/Popups");
    std::ofstream(path / "templates/Popups/Gift.xml") << "<object><Canvas/><Popup/></object>";
    std::ofstream(path / "templates/Popups/Table.xml") << "<object><Canvas/><Popup stays='true'/></object>";
  }
};

struct PopupsTest : testing::Test {
  // The order of these members matters. The folder must be filled before `assets` gets its path,
  // and `popups` needs both `ui` and `assets`. Destruction runs the other way, so the folder goes
  // last.
  Windows windows;
  TestInterface ui;
  engine::Assets assets{{windows.path}};
  engine::Popups popups{ui, assets};
};

}  // namespace

TEST_F(PopupsTest, TellsExactlyWhenItIsOpenAndClosed) {
  engine::Ref<Popup> gift = popups.Show("Gift");
  std::vector<float> seen;
  const auto watching = gift->OnVisibilityChanged.Connect([&](float value) { seen.push_back(value); });
  int hidden = 0;
  gift->WhenHidden = [&] { ++hidden; };
  ui.Seconds(0.5);
  EXPECT_EQ(seen.back(), 1);
  gift->Hide();
  EXPECT_EQ(gift->State(), PopupState::Hiding);
  ui.Seconds(0.5);
  EXPECT_EQ(seen.back(), 0);
  EXPECT_EQ(hidden, 1);
  EXPECT_FALSE(gift) << "it is gone";

  Popup& table = popups.Take("Table");
  for (int i = 0; i < 2; ++i) {
    table.Show(false);
    EXPECT_EQ(table.State(), PopupState::Shown);
    table.Hide(false);
    ui.Frames();
  }
}

TEST_F(PopupsTest, KeepsPressesFromWhatLiesBehindWhileItComesAndGoes) {
  engine::Button& behind = ui.AddElement<engine::Panel>("behind").Owner().Add<engine::Button>();
  Popup& table = popups.Take("Table");
  engine::Panel& cloth = table.Owner().AddChild("cloth").Add<engine::Panel>();
  engine::Button& bell = cloth.Owner().Add<engine::Button>();
  std::string heard;
  const auto first = behind.OnClick.Connect([&] { heard += "behind "; });
  const auto second = bell.OnClick.Connect([&] { heard += "bell "; });
  const auto click = [&] {
    ui.Press(true);
    ui.Press(false);
    return std::exchange(heard, {});
  };
  ui.Point({640, 360});
  EXPECT_EQ(click(), "behind ");
  // While the table is opening or closing, a click reaches neither its bell nor the button behind
  // it. After 0.3 seconds one of them responds again.
  table.Show();
  EXPECT_EQ(click(), "");
  ui.Seconds(0.3);
  EXPECT_EQ(ui.interface.Pointer().under.Get(), &cloth.Owner()) << "though the pointer has rested";
  EXPECT_EQ(click(), "bell ");
  table.Hide();
  EXPECT_EQ(click(), "");
  ui.Seconds(0.3);
  EXPECT_EQ(click(), "behind ");
}

TEST_F(PopupsTest, ClosesAtOnceWhereNobodySeesIt) {
  engine::Object& room = ui.Add("room");
  Popup& table = popups.Take("Table");
  table.Owner().SetParent(&room);
  table.Show(false);
  table.Hide();
  room.SetActive(false);
  EXPECT_EQ(table.State(), PopupState::Hidden) << "it was on its way";
  table.Show(false);
  table.Hide();
  EXPECT_EQ(table.State(), PopupState::Hidden);
}

TEST_F(PopupsTest, ShowsThoseInTheQueueOneByOne) {
  Popup& first = popups.Enqueue("Gift");
  Popup& second = popups.Enqueue("Gift");
  Popup& third = popups.Enqueue("Gift");
  EXPECT_FALSE(second.Owner().Active());
  popups.ShowNext();
  // A second call while the first popup is open must not open another one.
  popups.ShowNext();
  ui.Seconds(1);
  EXPECT_EQ(first.State(), PopupState::Shown);
  EXPECT_EQ(second.State(), PopupState::Hidden);

  popups.Withdraw(second);
  first.Hide();
  // The queue pauses after a popup closes: the third one is still hidden after 0.3 seconds and is
  // shown by 1.3 seconds.
  ui.Seconds(0.3);
  EXPECT_EQ(third.State(), PopupState::Hidden);
  ui.Seconds(1);
  EXPECT_EQ(third.State(), PopupState::Shown) << "the queue goes on by itself";
}
