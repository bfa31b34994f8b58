#pragma once
#include <string>

namespace runs {

struct Evening {
  double hours = 10;
  int seed = 1;   // odd ones play the dwarf, the others the drow
  int level = 1;  // that the hero has reached before
  std::string language = "English";
};

// A new player takes the lessons, from the choice of his hero on; one who comes back has had them. Each window that he
// sees, and now and then the game, is drawn into build/gallery. Tells how far he has come, and how fast.
std::string PlayEvening(const Evening& evening);

}  // namespace runs
