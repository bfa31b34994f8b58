#pragma once
#include <string>

namespace runs {

struct Evening {
  double hours = 10;
  int seed = 1;   // odd: plays the dwarf; even: the drow
  int level = 1;  // the hero's level at the beginning
  std::string language = "English";
};

// A new player starts with hero selection and takes the tutorial; a returning player has already finished it. Saves a
// screenshot of each new window, and of the game from time to time, in build/gallery. Returns how far the player got,
// and how fast.
std::string PlayEvening(const Evening& evening);

}  // namespace runs
