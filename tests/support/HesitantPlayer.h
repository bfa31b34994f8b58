#pragma once
#include "tests/support/ThoroughPlayer.h"

// Only looks first: he turns away from whatever he opens, by each way there is, and then opens it again. A question he
// answers late.
class HesitantPlayer : public ThoroughPlayer {
 public:
  using ThoroughPlayer::ThoroughPlayer;

 private:
  void OnOpened(const Plate& plate) override;
  void Tap(const Plate& plate) override;
  void ExpectWaysOut() override {}  // he has found others than the mouse's
  void TurnAway(const Plate& plate);
  bool OpenAgain(const Plate& plate, const std::string& opened);
  static std::vector<Plate> Exits();
};
