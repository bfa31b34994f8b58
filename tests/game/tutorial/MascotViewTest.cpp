/*
 * Puts the tutorial's mascot on a test screen and checks where its bubble goes. A test calls Say
 * with an area to keep clear, and then compares the area of the bubble with the control, label or
 * button it has added. Both rectangles are in the coordinates of the same screen element, so they
 * can be compared directly. The tests also depend on the order of the calls, because an earlier
 * Say decides where the mascot stands before the next one.
 */
#include "game/tutorial/MascotView.h"

#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Popup.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/assets/Templates.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/screens/hud/CooldownButton.h"
#include "tests/support/TestInterface.h"

using engine::Rect;

namespace {

struct MascotViewTest : testing::Test {
  MascotViewTest() {
    RegisterComponents();
    const auto& lesson = app::App::Services().Make<assets::Templates>(content).Load("Prefabs/UI/TutorialCanvas");
    const auto show = [](engine::Object& copy) { copy.SetActive(true); };
    mascot = engine::Instantiate(*lesson.Find("Screen/Mascot"), &screen.Owner(), show);
  }
  // The services belong to the App and outlive this fixture, so the next test would find them
  // still there. This body runs before the members are destroyed, so content still exists here.
  ~MascotViewTest() override { app::App::Services().Clear(); }

  void Say(const Rect& awayFrom) {
    mascot->Need<tutorial::MascotView>().Say({.text = "Behind you.", .awayFrom = awayFrom}, screen);
  }
  Rect AreaOf(const char* part) const { return mascot->Find(part)->Need<engine::Element>().LocalIn(screen); }

  TestInterface world;
  engine::Assets content{{engine::ContentFolder()}};
  engine::Element& screen = world.AddElement("screen");
  engine::Ref<engine::Object> mascot;
};

}  // namespace

TEST_F(MascotViewTest, MascotNeverCoversTheControlItExplains) {
  // The control is 100 x 50 units, so its right edge ends at 540 + 100 = 640 and its upper one at
  // 310 + 50 = 360. It thus stays within a screen of 1280 x 720 around the origin, in 60 x 68
  // positions.
  for (float x = -640; x <= 540; x += 20) {
    for (float y = -360; y <= 310; y += 10) {
      const Rect control{x, y, 100, 50};
      Say(control);
      ASSERT_FALSE(AreaOf("Bubble").Overlaps(control)) << x << ", " << y;
    }
  }
}

TEST_F(MascotViewTest, MascotFadesInOnTheOtherSideInsteadOfJumpingThere) {
  auto& fading = mascot->Need<ui::Motion>();
  const Rect left{-640, -360, 640, 720}, right{0, -360, 640, 720};
  Say(left);
  // Ends a fade that the first call may have started, so that IsPlaying can only be true below if
  // a later call starts a new one.
  fading.Stop();
  Say(left);
  EXPECT_FALSE(fading.IsPlaying()) << "it stays where it is";
  Say(right);
  EXPECT_TRUE(fading.IsPlaying());
}

// For example, the list of quests is only filled after the moth has begun to speak about it.
TEST_F(MascotViewTest, MascotMakesRoomForWhatAppearsInTheSameFrame) {
  Say({});
  auto& label = world.AddElement<engine::Label>("late", &screen);
  label.SetText("A new list every day");
  // The label lies right under the bubble, and no frame passes before the next call, which names
  // the same area as the first.
  label.SetPosition(AreaOf("Bubble").Centre());
  Say({});
  EXPECT_FALSE(AreaOf("Bubble").Overlaps(label.LocalIn(screen)));
}

// Each call passes another tiny area, because the mascot only moves when the area changes.
TEST_F(MascotViewTest, MascotDoesntCoverUsableButtons) {
  Say({});
  const Rect before = AreaOf("Bubble");
  auto& element = world.AddElement("button", &screen);
  auto& button = element.Owner().Add<engine::Button>();
  element.SetPosition(before.Centre());
  Say({0, 0, 1, 1});
  EXPECT_FALSE(AreaOf("Bubble").Overlaps(element.LocalIn(screen)));

  button.SetInteractable(false);
  Say({0, 0, 2, 2});
  EXPECT_EQ(AreaOf("Bubble"), before) << "disabled buttons may be covered";
  // The button is still disabled. The added component alone makes the mascot keep clear of it.
  element.Owner().Add<ui::CooldownButton>();
  Say({0, 0, 3, 3});
  EXPECT_FALSE(AreaOf("Bubble").Overlaps(element.LocalIn(screen))) << "but not a skill on cooldown";
}

// When it has closed, the moth would stay at a spot that is worse than the usual one.
TEST_F(MascotViewTest, MascotDoesntMakeRoomForAWindowThatIsClosing) {
  Say({});
  const Rect before = AreaOf("Bubble");
  auto& element = world.AddElement("button", &screen);
  element.Owner().Add<engine::Button>();
  element.SetPosition(before.Centre());
  auto& window = element.Owner().Add<engine::Popup>();
  window.Show();
  Say({0, 0, 1, 1});
  EXPECT_FALSE(AreaOf("Bubble").Overlaps(element.LocalIn(screen)));
  // No frame passes between Hide and Say, so the bubble has to return as soon as the window begins
  // to close.
  window.Hide();
  Say({0, 0, 2, 2});
  EXPECT_EQ(AreaOf("Bubble"), before);
}
