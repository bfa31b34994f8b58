#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/core/Random.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

// Spends an evening with the game, as a player who wants to see all of it: he fights for some minutes, then goes
// through the hall and presses what he has pressed least. He buys what makes him stronger, and after a while he sleeps
// a night. What a lesson points at he presses first.
class CuriousPlayer {
 public:
  explicit CuriousPlayer(PlayedGame& game, int seed = 1) : game(game), taste(seed) {}

  double FightFor = 240;  // seconds, before he looks at the hall again
  void Play(double hours);
  std::function<void()> OnLook = [] {};  // each half minute of the first hour, later each five minutes
  std::function<void(const std::string& window)> OnNewWindow = [](const std::string&) {};
  std::function<void(const std::string& fault)> OnFault = [](const std::string&) {};  // a button that he misses
  double Seconds() const { return static_cast<double>(game.Frames()) / 60; }
  std::string Report() const;

 private:
  void Wait(double seconds);
  void Fight();
  bool IsFighting() const;  // and no window lies over it
  void LeaveRun();
  void LookAround();
  void Look();
  void PressSomething();
  const engine::Object* LeastPressed();
  void Shop();
  void ReturnToRun();
  void Sleep();

  PlayedGame& game;
  ScriptedPlayer player;
  engine::Random taste;
  std::map<std::string, double> pressed;  // how often; a fraction decides between equals
  std::set<std::string> windows;
  double nextLook = 0, nextNight = 0;
};
