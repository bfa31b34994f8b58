#pragma once
#include <functional>

#include "engine/core/Random.h"
#include "game/config/PlayerClass.h"
#include "game/tutorial/Step.h"
#include "tests/bots/FightingBot.h"
#include "tests/bots/GameDriver.h"

// A simulated new player who only does what the tutorial shows. Any level that it waits for is reached immediately.
class TutorialBot {
 public:
  explicit TutorialBot(GameDriver& game) : game(game) {}

  void ChooseHero(config::PlayerClass hero);
  void PlayUntilStep(std::string_view name);
  void Act();                                    // follows the tutorial, or leaves the window if it shows nothing
  void DoSomethingElse(engine::Random& random);  // before the tutorial goes on
  void RestartGame();

  bool usesKeys = false;    // wherever a lesson shows the player nothing but one control
  double stepTimeout = 60;  // seconds; steps that wait for a level have none

  static const tutorial::Step& CurrentStep();
  static const engine::Object* Target();       // what the tutorial points at, if it can be pressed
  std::function<void()> onStepShown = [] {};   // called once for each step that shows or says something
  std::function<void()> beforeAction = [] {};  // called before each action

 private:
  void Wait();
  void CheckStep();
  void WaitRandomTime(engine::Random& random);
  void PressAnything(engine::Random& random);
  void GoToAnotherScreen(engine::Random& random);
  void PressShownKey() const;
  void LeaveWindow();
  static void LevelUpTo(int level);
  bool CanContinue() const;
  void CheckTimeout() const;
  [[noreturn]] void Fail(std::string_view fault) const;

  GameDriver& game;
  FightingBot fighter;
  int step = 0;          // ID of the current step
  double stepStart = 0;  // start of the current step, in seconds
  bool wasShown = false;
  int stuckChecks = 0;  // in a row
  int tries = 0;        // to leave windows that the main button doesn't close
};
