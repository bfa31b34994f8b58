#pragma once

namespace ui {

// Counts kills that follow each other quickly.
class KillingSpreeView {
 public:
  void AddKill();
  int Kills() const;  // of the series; 0 once 3 s have passed without one

 private:
  int kills = 0;
  double lastKillTime = 0;
};

}  // namespace ui
