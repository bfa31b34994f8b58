#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/core/Random.h"
#include "tests/bots/FightingBot.h"
#include "tests/bots/GameDriver.h"

// A simulated player who wants to see the whole game. Fights for a few minutes, then explores the menus: presses what
// the tutorial points at, otherwise the button used least so far. Buys upgrades for the hero, and sleeps a night every
// two hours.
class ExploringBot {
 public:
  explicit ExploringBot(GameDriver& game, int seed = 1) : game(game), random(seed) {}

  double fightSeconds = 240;               // seconds between two visits to the menus
  void Play(double hours);                 // until the game has run for this long since its first start
  std::function<void()> onSample = [] {};  // called every minute in the first hour, then every five minutes
  std::function<void(const std::string& window)> onNewWindow = [](const std::string&) {};
  std::function<void(const std::string& fault)> onFault = [](const std::string&) {};  // called if shopping fails
  double Seconds() const { return static_cast<double>(game.Frames()) / 60; }
  std::string Report() const;

 private:
  void Wait(double seconds);
  void Fight();
  bool IsFighting() const;  // in a run, with no window open
  void LeaveRun();
  void ExploreMenus();
  void CheckForNewWindow();
  void PressSomething();
  const engine::Object* LeastPressed();
  bool CanUpgradeHero() const;  // in the hall or one of its screens, with no tutorial step in the way
  void UpgradeHero();
  void ReturnToRun();
  void SkipNight();

  GameDriver& game;
  FightingBot fighter;
  engine::Random random;
  std::map<std::string, double> pressed;  // number of presses, plus a random fraction that breaks ties
  std::set<std::string> windows;
  double nextSample = 0, nextNight = 0;
};
