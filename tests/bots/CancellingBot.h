#pragma once
#include "tests/bots/ClickEverythingBot.h"

// A cautious player who dismisses every new window in each possible way and then opens it again. Takes a while to
// answer questions.
class CancellingBot : public ClickEverythingBot {
 public:
  using ClickEverythingBot::ClickEverythingBot;

 private:
  void OnOpened(const Control& control) override;
  void Tap(const Control& control) override;
  void ExpectNoDeadEnds() override {}  // not checked, because this player also leaves with the keyboard
  void CloseInEveryWay(const Control& control);
  bool Reopen(const Control& control, const std::string& opened);
  static std::vector<Control> Exits();
};
