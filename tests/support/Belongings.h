#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Ref.h"

namespace creatures {
class Player;
}

// What a player has and could lose: the things of his account, what the day brings him, and, when he turns away from a
// run, how he stands in it.
class Belongings {
 public:
  std::vector<std::string> Missing();  // of what he had when this was asked last
  // What his run has cost him while he looked at something else, once he is back; or its scrolls when it has ended,
  // unless he has agreed to that or gone into another fight. Asked before he turns away and after.
  std::vector<std::string> LostBehind(bool hasAgreed);

 private:
  using Amounts = std::map<std::string, float>;
  Amounts Owned() const;
  static Amounts Standing(creatures::Player& hero);
  static std::vector<std::string> Less(const Amounts& before, const Amounts& now);

  Amounts owned, standing;
  engine::Ref<creatures::Player> fighter;  // another one in each run
  bool isAway = false;                     // while his run goes on
};
