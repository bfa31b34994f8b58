#include "engine/render/ModelView.h"
#include "engine/scene/World.h"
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

TEST_F(Hall, ChoiceOfTheHero) {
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
