/*
 * Plays through the creation and change of heroes by tapping the buttons of the real screens.
 * ChangeHero leads from the menu to the character selection, and CreateHero from there back to the
 * menu. The tests then check that the heroes, the chosen one and the player's id outlast a
 * restart.
 */
#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "tests/journeys/support/Journey.h"

namespace {

struct Account : Journey {
  Account() : Journey({}) {}  // the normal start, not right in a dungeon

  static std::string PlayerId() { return app::App::Service<account::SaveSync>().Player()->id; }

  void PressChangeHero() {
    WaitFor("ScreenFrame/Settings");
    Tap("ScreenFrame/Settings");
    WaitFor("Panel/Hero/Button");
    Tap("Panel/Hero/Button");
  }
  void ChangeHero() {
    PressChangeHero();
    WaitForState("CharacterSelectionState");
    WaitFor("Card/Done");
  }
  // Creates a hero of the class next to the selected one. There must be none of this class yet.
  void CreateHero(const char* arrow, const std::string& name) {
    // ChangeHero has already waited for this, but on a first start the selection appears without
    // it.
    WaitForState("CharacterSelectionState");
    WaitFor("Card/Done");
    Play(0.5);
    TakeScreenshots("choice_" + name);
    Tap(arrow);
    Play(0.2);
    Tap("Card/Done");
    WaitFor("Buttons/Continue");
    Type(name);
    Tap("Buttons/Continue");
    WaitForState("MenuState");
    EXPECT_EQ(Hero().name, name);
  }
};

}  // namespace

TEST_F(Account, HeroesOfDifferentClassesShareAnAccount) {
  CreateHero("Turn/Next", "Lyra");
  EXPECT_EQ(Hero().playerClass, config::PlayerClass::Drow);
  // A copy of the id is kept, to compare it with the one that the service reports after the
  // restart.
  const std::string id = PlayerId();

  ChangeHero();
  Tap("Turn/Next");
  Press(engine::Key::Escape);
  WaitForState("MenuState");
  EXPECT_EQ(Hero().name, "Lyra") << "looking at the other classes changes nothing";

  ChangeHero();
  CreateHero("Turn/Previous", "Bromgar");
  EXPECT_EQ(app::App::SavedGame().Account().Heroes().size(), 2u);

  Restart();
  WaitForState("MenuState");
  EXPECT_EQ(Hero().name, "Bromgar");
  EXPECT_EQ(PlayerId(), id);
}

TEST_F(Account, PlayersCanChangeTheHeroNamedOnTheCommandLine) {
  Restart({.hero = config::PlayerClass::Drow});
  WaitForState("MenuState");
  ChangeHero();
  CreateHero("Turn/Previous", "Bromgar");
  Play(10);                                        // saves the game
  app::App::FSM().Event(app::Event::RestartGame);  // as after a lost connection
  // The menu is still the current state when the event is sent, so waiting for MenuState alone
  // could succeed before the restart begins.
  WaitForState("LoadingState");
  WaitForState("MenuState");
  EXPECT_EQ(Hero().name, "Bromgar");
}
