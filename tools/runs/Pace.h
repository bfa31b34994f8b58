#pragma once
#include <map>
#include <string>

namespace model {
class Character;
}

namespace runs {

// How fast a hero gets on, beside how fast he should. Only the time in dungeons counts, not that in the hall.
class Pace {
 public:
  void Look();  // after each frame
  std::string Table() const;

 private:
  struct Level {
    int dungeon = 0;
    double began = 0, minutes = 0;
    double earned = 0, spent = 0;  // gold
    int bosses = 0, lost = 0;
    double atBosses = 0, toBosses = 0;  // minutes
  };

  void LookAtGold(const model::Character& hero, Level& level);
  void LookAtBoss(Level& level);

  double minutes = 0, runBegan = 0, bossBegan = 0;
  bool isAtBoss = false;
  int gold = 0, purchases = 0;
  std::map<int, Level> levels;
};

}  // namespace runs
