#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>

#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

// Spends an evening with the game, as a player who wants to see all of it: he fights for some minutes, then goes
// through the hall and presses what he has pressed least. He buys what makes him stronger, and after a while he sleeps
// a night.
class CuriousPlayer {
 public:
  explicit CuriousPlayer(PlayedGame& game) : game(game) {}

  void Play(double hours);
  std::function<void()> OnFrame = [] {};
  std::function<void()> OnLook = [] {};  // each half minute of the first hour, later each five minutes
  std::function<void(const std::string& window)> OnNewWindow = [](const std::string&) {};
  double Seconds() const { return frames / 60.0; }
  std::string Report() const;

 private:
  void Frames(double seconds);
  void Fight();
  void LookAround();
  void Look();
  void Shop() const;
  void Sleep();

  PlayedGame& game;
  ScriptedPlayer player;
  std::map<std::string, int> pressed;  // by the path of the button
  std::set<std::string> windows;
  int64_t frames = 0;
  double nextLook = 0, nextNight = 0;
};
