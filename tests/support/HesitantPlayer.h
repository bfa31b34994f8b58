#pragma once
#include "tests/support/ThoroughPlayer.h"

// A cautious player who dismisses every new window in each possible way and then opens it again. Takes a while to
// answer questions.
class HesitantPlayer : public ThoroughPlayer {
 public:
  using ThoroughPlayer::ThoroughPlayer;

 private:
  void OnOpened(const Plate& plate) override;
  void Tap(const Plate& plate) override;
  void ExpectWaysOut() override {}  // not checked, because this player also leaves with the keyboard
  void TurnAway(const Plate& plate);
  bool OpenAgain(const Plate& plate, const std::string& opened);
  static std::vector<Plate> Exits();
};
