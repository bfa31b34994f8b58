#pragma once
#include <functional>

#include "engine/core/Random.h"
#include "game/config/PlayerClass.h"
#include "game/tutorial/Step.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

// Plays for the first time and only does what the tutorial shows. Any level that it waits for is reached immediately.
class NewPlayer {
 public:
  explicit NewPlayer(PlayedGame& game) : game(game) {}

  void ChooseHero(config::PlayerClass hero);
  void LearnUntil(std::string_view step);
  void Act();                         // follows the tutorial, or leaves the window if it shows nothing
  void Stray(engine::Random& taste);  // does something else before the tutorial goes on
  void ComeBack();                    // restarts the game

  double Patience = 60;  // timeout for a step in seconds; steps that wait for a level have none

  static const tutorial::Step& Now();
  static const engine::Object* Target();  // what the tutorial points at, if it can be pressed
  std::function<void()> OnShown = [] {};  // called once for each step that shows or says something
  std::function<void()> OnTurn = [] {};   // called before each action

 private:
  void Wait();
  void Look();
  void TakeHisTime(engine::Random& taste);
  void PressAnything(engine::Random& taste);
  void TakeAnotherWay(engine::Random& taste);
  void LeaveWindow();
  static void Reach(int level);
  bool CanGoOn() const;
  void ExpectProgress() const;
  [[noreturn]] void Fail(std::string_view fault) const;

  PlayedGame& game;
  ScriptedPlayer fighter;
  int step = 0;      // ID of the current step
  double since = 0;  // start of the current step, in seconds
  bool wasShown = false;
  int darkLooks = 0;  // in a row
  int tries = 0;      // attempts to leave a window
};
