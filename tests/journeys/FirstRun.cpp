/*
 * Takes a new account through the choice of a hero, the naming, a won fight and the return to the
 * hall, then restarts to see that name and progress were saved. The steps form one chain, each
 * relying on the state the previous one reached. Menus are operated by taps and keys, while the
 * victory and the ways out of the fights are triggered directly.
 */
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "tests/journeys/support/Journey.h"

struct FirstRun : Journey {
  FirstRun() : Journey({}) {}
  const std::string name = "Широкоплечий Шим";  // too long for its label
};

// A new player, from choosing a hero to the second evening.
TEST_F(FirstRun, NewPlayerGetsThroughADungeonToTheHall) {
  WaitForState("CharacterSelectionState");
  Play(1);
  TakeScreenshots("first_choice");
  const auto expectChosen = [this](const char* hero) {
    Play(0.1f);
    EXPECT_EQ(engine::FindShown("CharacterSelectionWindow/Card/Class")->Need<engine::Label>().Text(), hero);
  };
  Tap("Stage/Waiting");
  Play(0.1f);
  // The two heroes change places, so if this tap counted as well, the Dwarf would be chosen again.
  Tap("Stage/Waiting");  // a double click
  expectChosen("Drow");
  Play(0.4);
  const engine::Vector3 corner = engine::FindShown("Stage/Waiting")->Need<engine::Element>().Corners()[0];
  Drag({corner.x + 20, corner.y + 20}, {corner.x + 40, corner.y + 20});  // a click during which the mouse moves
  expectChosen("Dwarf");
  Press(engine::Key::Enter);
  Play(1);
  Type(name);
  TakeScreenshots("first_name");
  Tap("HeroNameWindow/Content/Buttons/Continue");
  WaitForState("MenuState");
  Play(1);
  TakeScreenshots("first_hall");
  Play(5);
  TakeScreenshots("first_name_runs");
  EXPECT_EQ(Hero().name, name);

  Tap("HallScreen/Battle");
  WaitForState("GameState");
  Play(2);
  app::App::Game().fight.Win();
  Play(4);
  app::App::FSM().Event(app::Event::NextFight);
  WaitForState("GameState");
  Play(1);
  app::App::FSM().Event(app::Event::ShowHall);
  WaitForState("MenuState");
  Play(1);
  TakeScreenshots("first_return");

  Restart();
  WaitForState("MenuState");
  Play(1);
  TakeScreenshots("first_again");
  EXPECT_EQ(Hero().name, name);
  // Dungeons count from 0. The victory led from 0 to 1, and leaving the second fight early changed
  // nothing.
  EXPECT_EQ(Hero().CurrentDungeon(), 1);
}
