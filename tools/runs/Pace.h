#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/core/Event.h"

namespace runs {

// Compares how fast a hero progresses with how fast they should. Only time in dungeons counts, not in the hall.
class Pace {
 public:
  void Update();  // call it after each frame
  std::string Table() const;

 private:
  struct Level {
    int dungeon = 0;
    double began = 0, minutes = 0;
    double purse = 0, earned = 0, spent = 0;  // gold; purse: when the level began
    std::map<std::string, double> earnedBy;
    int bosses = 0, lost = 0;  // fights against bosses
    double atBosses = 0;       // minutes of these fights
    double runs = 0;           // minutes from the end of one such fight to the end of the next
  };

  void CountGold(Level& level, int amount, std::string_view reason);
  void UpdateBoss(Level& level);

  double minutes = 0, runBegan = 0, bossBegan = 0;
  bool isAtBoss = false;
  int purchases = 0;
  std::map<int, Level> levels;
  std::map<std::string, int> crystals;  // gained and spent, by reason
  engine::Connection resourceConnection;
};

}  // namespace runs
