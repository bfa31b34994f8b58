#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/core/Random.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

// A simulated player who wants to see the whole game. Fights for a few minutes, then explores the menus and presses the
// buttons used least so far. Buys whatever makes the hero stronger, and sleeps a night every two hours. Anything the
// tutorial points at comes first.
class CuriousPlayer {
 public:
  explicit CuriousPlayer(PlayedGame& game, int seed = 1) : game(game), taste(seed) {}

  double FightFor = 240;  // seconds between two visits to the menus
  void Play(double hours);
  std::function<void()> OnLook = [] {};  // called every minute in the first hour, then every five minutes
  std::function<void(const std::string& window)> OnNewWindow = [](const std::string&) {};
  std::function<void(const std::string& fault)> OnFault = [](const std::string&) {};  // called if shopping fails
  double Seconds() const { return static_cast<double>(game.Frames()) / 60; }
  std::string Report() const;

 private:
  void Wait(double seconds);
  void Fight();
  bool IsFighting() const;  // in a run, with no window open
  void LeaveRun();
  void LookAround();
  void Look();
  void PressSomething();
  const engine::Object* LeastPressed();
  bool CanShop() const;  // in the hall or one of its screens, with no tutorial step in the way
  void Shop();
  void ReturnToRun();
  void Sleep();

  PlayedGame& game;
  ScriptedPlayer player;
  engine::Random taste;
  std::map<std::string, double> pressed;  // number of presses, plus a random fraction that breaks ties
  std::set<std::string> windows;
  double nextLook = 0, nextNight = 0;
};
