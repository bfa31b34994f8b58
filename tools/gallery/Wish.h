#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/core/Record.h"

namespace gallery {

// What is to be seen, and what belongs to it alone: arm=0,0,30 after a model turns its arm.
struct Exhibit {
  std::string name;
  std::vector<std::pair<std::string, std::string>> options;
};

// How somebody wants to look at things. Each kind of picture begins with what suits it, and heeds what it has a use
// for.
struct Wish {
  int width = 1280, height = 720;
  bool open = false;  // one sees through the picture where nothing stands

  float turn = 0, pitch = 0, distance = 0;  // of the view
  int columns = 0;                          // things in a row; 0: as many as look well

  std::vector<float> at = {0.05f, 0.15f, 0.35f, 0.7f};  // moments, in seconds
  std::string on = "monsters/goblin_melee";             // whom an effect meets
  float ends = 1e6f;                                    // when it is told to

  float x = 0, z = 0;      // where the hero stands, from the middle of his room
  int seed = 0, room = 1;  // of a whole floor, and where on its main way he is
  int light = 0;           // which of the location's
  bool clear = false;      // without fog
  MEMBERS(width, height, open, turn, pitch, distance, columns, at, on, ends, x, z, seed, room, light, clear)

  std::vector<Exhibit> exhibits;
};

// Takes the words of the command line: option=value, or what is to be seen. What can pose has options of its own.
void Read(std::span<const char* const> words, bool canPose, Wish& wish);

}  // namespace gallery
