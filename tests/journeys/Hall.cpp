#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/model/account/Data.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/menu/CharacterSelectionWindow.h"
#include "game/ui/screens/menu/MenuView.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Hall : Journey {
  Hall() : Journey({}) {}
  void SetUp() override {
    EnterLocation();
    Play(2);
  }
  static ui::GuiManager& Gui() { return *app::App::Game().Gui(); }
};

}  // namespace

TEST_F(Hall, ShowsTheHeroAndHisPlaces) {
  Gui().HideIngame();
  Gui().ShowPopup<ui::MenuView>();
  WaitFor("MenuView/Battle");
  Play(0.6);
  TakePicture("menu");
}

TEST_F(Hall, ShowsWhoCanBeChosen) {
  Gui().HideIngame();
  Gui().ShowPopup<ui::CharacterSelectionWindow>();
  WaitFor("Card/Done");
  Play(0.6);
  TakePicture("hero");
  Tap("Turn/Next");
  Play(0.2);
  TakePicture("hero-drow");
  Tap("Turn/Next");
  Play(0.2);
  TakePicture("hero-technomage");
}

TEST_F(Hall, ANewHeroIsNamedAsTyped) {
  Gui().HideIngame();
  Gui().ShowPopup<ui::CharacterSelectionWindow>();
  WaitFor("Turn/Next");
  Tap("Turn/Next");
  Tap("Card/Done");
  WaitFor("Buttons/Continue");
  Type("<b");
  Tap("Buttons/Continue");
  WaitFor("MessageWindowView/Content/Buttons/Confirm");
  Tap("MessageWindowView/Content/Buttons/Confirm");
  WaitFor("Buttons/Continue");
  Type(">Лира");
  Tap("Buttons/Continue");
  const model::Character& hero = app::App::Data().Player().GetSelectedCharacter();
  EXPECT_EQ(hero.Name, "<b>Лира");
  EXPECT_EQ(hero.Class, config::PlayerClass::Drow);
  EXPECT_EQ(hero.Skills.size(), 1u);
  Play(0.5);
  TakePicture("hero-named");
}
