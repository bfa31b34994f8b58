#pragma once
#include <filesystem>
#include <vector>

#include "engine/core/Record.h"

namespace rooms {

// How rooms are looked at: through the game's camera unless other numbers are given.
struct PictureWish {
  float x = 0, z = 0;  // where the hero stands, from the middle of his room
  float turn = 45, pitch = 55, distance = 14.5f;
  int width = 1280, height = 720;
  int columns = 1;         // of rooms side by side; the hero is in the first
  int seed = 0, room = 1;  // of a whole floor, and where on its main way the hero is
  int light = 0;           // which of the location's
  bool clear = false;      // without fog, to judge the whole
  MEMBERS(x, z, turn, pitch, distance, width, height, columns, seed, room, light, clear)
};

// Shows blueprints side by side, or a floor made of the built rooms in one folder.
void DrawPicture(const std::vector<std::filesystem::path>& shown, const PictureWish& wish,
                 const std::filesystem::path& file);

}  // namespace rooms
