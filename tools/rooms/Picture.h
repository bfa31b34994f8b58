#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace rooms {

// How rooms are looked at: through the game's camera unless other numbers are given.
struct PictureWish {
  // The rooms stand side by side, and the view is of the first. Or one folder of built rooms: from them a floor is
  // made.
  std::vector<std::filesystem::path> blueprints;
  int seed = 0, room = 1;  // of that floor, and of its main way
  float x = 0, z = 0;      // where the hero stands, from its middle
  float turn = 45, pitch = 55, distance = 14.5f;
  int width = 1280, height = 720;
  int columns = 1;
  bool isClear = false;  // without fog, to judge the whole
};

void DrawPicture(const PictureWish& wish, const std::filesystem::path& file);

}  // namespace rooms
