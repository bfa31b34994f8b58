/*
 * Drives the pages of sample controls with simulated pointer moves and keys, and checks how lists,
 * popups, toasts and text fields react. Each test begins once the control pages are on the screen,
 * and opens further windows through the GuiManager. Nothing moves on by itself: animations and
 * clicks need the frames that Play, Frame and the waiting methods run.
 */
#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Interface.h"
#include "game/app/Session.h"
#include "game/devtools/ControlPages.h"
#include "game/ui/screens/hall/HeroNameWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"
#include "tests/bots/GameDriver.h"

namespace {

// Taking screenshots fails if a text is cut off.
struct Controls : testing::Test, GameDriver {
  Controls() : GameDriver({.offscreen = true, .controls = true, .seed = 1}) {}
  void SetUp() override {
    EnterLocation();
    WaitFor("ControlPages/Shade");
  }
  static ui::GuiManager& Gui() { return app::Session<ui::GuiManager>(); }
  static ui::MessageWindow& Message() { return Gui().GetWindow<ui::MessageWindow>(); }
};

}  // namespace

TEST_F(Controls, EveryControlPageIsShown) {
  auto& pages = Gui().GetWindow<devtools::ControlPages>();
  for (size_t i = 0; i < pages.Count(); ++i) {
    const std::string path = pages.Page();
    // Takes what follows the last slash, so "a/b/lists" gives "controls-lists". Without a slash,
    // npos + 1 wraps around to 0 and the whole path is used.
    TakeScreenshots("controls-" + path.substr(path.rfind('/') + 1));
    Press(engine::Key::Right);
    Play(0.3);
  }
}

TEST_F(Controls, ItemListCanBeFilteredAndScrolled) {
  // The order of the pages doesn't matter, as long as the path of one of them ends with "lists".
  while (!Gui().GetWindow<devtools::ControlPages>().Page().ends_with("lists")) {
    Press(engine::Key::Right);
    Play(0.1);
  }
  const engine::Object& things = *engine::FindShown("Bag/List/View/Things");
  Tap("Tabs/Weapon");
  Play(0.1);
  for (const auto& cell : things.Children())
    EXPECT_TRUE(cell->Find("Icon")->Need<engine::Icon>().Name().starts_with("dwarf_weapon"));
  const float top = things.Need<engine::Element>().Position().y;
  Drag({300, 250}, {300, 450});  // up by two rows
  // The pointer has moved by 200. More than half of that is enough to show that the list has
  // followed it.
  EXPECT_GT(things.Need<engine::Element>().Position().y, top + 100);
  Play(1);
  Tap(engine::Vector2{286, 400});  // one of the weapons
  EXPECT_TRUE(engine::FindShown("Things/Cell/Chosen"));
  TakeScreenshots("bag");
  Tap("Ring/Next");
  Play(1);
  TakeScreenshots("ring");
}

TEST_F(Controls, NoControlIsStuckAfterTenThousandRandomPresses) {
  // A fixed seed of its own, so that a failure comes back with the same presses in the next run.
  engine::Random random(7);
  const auto anywhere = [&] { return engine::Vector2{random.Range(0, 1280), random.Range(0, 720)}; };
  const auto keys = {engine::Key::Left, engine::Key::Right, engine::Key::Enter, engine::Key::Escape, engine::Key::Q};
  const ui::Message message{.description = "ok", .confirmButtonText = "ok", .onConfirm = [] {}};
  for (int i = 0; i < 10000; ++i) {
    engine::Input::AddPointer(anywhere());
    engine::Input::AddPress(true);
    Frame();
    // Moves while the button is down turn some of the clicks into drags that end on another
    // control than they began on.
    for (int moves = random.Next(3); moves > 0; --moves) {
      engine::Input::AddPointer(anywhere());
      Frame();
    }
    engine::Input::AddPress(false);
    const engine::Key key = keys.begin()[random.Next(static_cast<int>(keys.size()))];
    // Even rounds push a key down and odd ones let a key go, but each picks its key at random. So
    // several keys can be down at once.
    engine::Input::AddKey(key, i % 2 == 0);
    // Every 25 rounds a popup opens, by turns the message and the name window, also on top of one
    // that is still open.
    if (i % 50 == 0) Gui().ShowPopup<ui::MessageWindow>(message);
    if (i % 50 == 25) Gui().ShowPopup<ui::HeroNameWindow>([](auto&) {});
    Frame();
  }
  ASSERT_FALSE(HasQuit());
  // Lets go of whatever the last rounds have left down, before Escape is used to close the
  // remaining windows.
  for (const engine::Key key : keys) engine::Input::AddKey(key, false);
  for (int i = 0; i < 3; ++i) Press(engine::Key::Escape);
  Play(1);
  EXPECT_EQ(Gui().Top(), &Gui().GetWindow<devtools::ControlPages>()) << "all other windows can be closed";
  for (const engine::Pressable* control : engine::World::Current().All<engine::Pressable>()) {
    // A control with a ForcedPointerState may look pressed without any pointer, so it doesn't
    // count as stuck.
    const bool isStuck = control->IsPressed() && !control->Owner().Get<devtools::ForcedPointerState>();
    EXPECT_FALSE(isStuck) << control->Owner().Path();
  }
}

TEST_F(Controls, ToastFadesOnItsOwn) {
  Gui().Notify("The gem shines brighter");
  Play(0.5);
  TakeScreenshots("toast");
  // Used again after the toast has faded, so the object must only be switched off then, not
  // destroyed.
  const engine::Object& toast = *Gui().Owner().Find("Notification");
  EXPECT_TRUE(toast.Active());
  Play(1.6);
  EXPECT_FALSE(toast.Active());
}

TEST_F(Controls, NameCanBeTyped) {
  std::string name;
  Gui().ShowPopup<ui::HeroNameWindow>([&](const std::string& text) { name = text; });
  WaitFor("Buttons/Continue");
  Type("Bromgar");
  Play(0.1);
  TakeScreenshots("name");
  // Enter has to do the same as the Continue button, and the callback must have run when Press
  // returns.
  Press(engine::Key::Enter);
  EXPECT_EQ(name, "Bromgar");
}

TEST_F(Controls, MessageCanBeAnsweredByButtonsKeyAndClickOutside) {
  // Each answer adds one word, so the final text shows the order and also that no answer has
  // called two callbacks: "no" isn't followed by "closed".
  std::string answers;
  const auto ask = [&] {
    Gui().ShowPopup<ui::MessageWindow>(ui::Message{.title = "Unlock socket",
                                                   .description = "It costs 1200 gold.",
                                                   .confirmButtonText = "Unlock socket",
                                                   .cancelButtonText = "Cancel",
                                                   .onConfirm = [&] { answers += "yes "; },
                                                   .onCancel = [&] { answers += "no "; },
                                                   .onClose = [&] { answers += "closed "; }});
    WaitFor("MessageWindow/Content/Buttons/Confirm");
  };
  ask();
  TakeScreenshots("message");
  Tap("Buttons/Confirm");
  EXPECT_FALSE(Message().IsOpen());
  ask();
  Tap("Buttons/Cancel");
  ask();
  Tap("MessageWindow/Content/Close");
  ask();
  Press(engine::Key::Escape);
  ask();
  Play(0.4);  // otherwise, this could be a double click on what has opened the window
  Tap(engine::Vector2{20, 20});
  EXPECT_EQ(answers, "yes no closed closed closed ");
  EXPECT_FALSE(Message().IsOpen());
}
