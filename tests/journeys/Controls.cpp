#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/devtools/ControlPages.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/InputFieldWindow.h"
#include "game/ui/framework/MessageWindowView.h"
#include "tests/support/PlayedGame.h"

namespace {

struct Controls : testing::Test, PlayedGame {
  Controls() : PlayedGame({.offscreen = true, .controls = true, .seed = 1}) {}
  void SetUp() override {
    EnterLocation();
    WaitFor("ControlPages/Shade");
  }
  static ui::GuiManager& Gui() { return *app::App::Game().Gui(); }
  static ui::MessageWindowView& Message() { return Gui().Screen<ui::MessageWindowView>(); }
};

}  // namespace

TEST_F(Controls, EachPageIsShown) {
  auto& pages = Gui().Screen<devtools::ControlPages>();
  for (size_t i = 0; i < pages.Count(); ++i) {
    const std::string path = pages.Page();
    TakePicture("controls-" + path.substr(path.rfind('/') + 1));
    Press(engine::Key::Right);
    Play(0.3);
  }
}

TEST_F(Controls, ANoticeGoesByItself) {
  Gui().Notify("Gem Improved");
  WaitFor("ControlPages/Shade");
  Play(0.5);
  TakePicture("notice");
  const engine::Object& notice = *Gui().Owner().Find("Notification");
  EXPECT_TRUE(notice.Active());
  Play(1.6);
  EXPECT_FALSE(notice.Active());
}

TEST_F(Controls, ANameIsWritten) {
  std::string name;
  Gui().ShowPopup<ui::InputFieldWindow>(
      ui::InputFieldWindowParameters{.title = "Who goes down?",
                                     .confirmButtonText = "Continue",
                                     .cancelButtonText = "Back",
                                     .onConfirm = [&](const std::string& text) { name = text; }});
  WaitFor("Buttons/Continue");
  Type("Bromgar");
  Play(0.1);
  TakePicture("name");
  Press(engine::Key::Enter);
  EXPECT_EQ(name, "") << "it has only ended the line";
  Press(engine::Key::Enter);
  EXPECT_EQ(name, "Bromgar");
}

TEST_F(Controls, AMessageIsAnsweredByButtonCrossKeyAndAPressBesideIt) {
  std::string answers;
  const auto ask = [&] {
    Gui().ShowPopup<ui::MessageWindowView>(ui::MessageWindow{.Title = "Open a socket",
                                                             .Description = "It costs 1 200 gold.",
                                                             .ConfirmButtonText = "Open",
                                                             .CancelButtonText = "Cancel",
                                                             .OnConfirm = [&] { answers += "yes "; },
                                                             .OnCancel = [&] { answers += "no "; },
                                                             .OnClose = [&] { answers += "closed "; },
                                                             .isLocalizationNeeded = false});
    WaitFor("MessageWindowView/Content/Buttons/Confirm");
  };
  ask();
  TakePicture("message");
  Tap("Buttons/Confirm");
  EXPECT_FALSE(Message().IsOpen());
  ask();
  Tap("Buttons/Cancel");
  ask();
  Tap("MessageWindowView/Content/Close");
  ask();
  Press(engine::Key::Escape);
  ask();
  Tap(engine::Vector2{20, 20});
  EXPECT_EQ(answers, "yes no closed closed closed ");
  EXPECT_FALSE(Message().IsOpen());
}
