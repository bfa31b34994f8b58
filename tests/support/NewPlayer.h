#pragma once
#include <functional>

#include "engine/core/Random.h"
#include "game/config/PlayerClass.h"
#include "game/tutorial/Step.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

// Plays for the first time, and does nothing but what the lessons show him. Each level that they wait for he reaches at
// once.
class NewPlayer {
 public:
  explicit NewPlayer(PlayedGame& game) : game(game) {}

  void ChooseHero(config::PlayerClass hero);
  void LearnUntil(std::string_view step);
  void Act();                         // what he is shown now; where that is nothing, he gets out of the window
  void Stray(engine::Random& taste);  // before he follows the lesson again
  void ComeBack();                    // starts the game again

  double Patience = 60;  // seconds for each step that doesn't wait for a level

  static const tutorial::Step& Now();
  static const engine::Object* Target();  // that he is shown, if he can press it
  std::function<void()> OnShown = [] {};  // once for each step that has something to show or to say
  std::function<void()> OnTurn = [] {};   // before each of his presses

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
  int step = 0;      // that he is at
  double since = 0;  // when it began
  bool wasShown = false;
  int darkLooks = 0;  // one after the other
  int tries = 0;      // to get out of a window
};
