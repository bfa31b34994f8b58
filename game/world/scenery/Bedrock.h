#pragma once
#include <memory>
#include <vector>

#include "engine/core/Rect.h"
#include "engine/render/components/Drawable.h"
#include "game/config/Theme.h"

namespace world {

class Water;

// What you see around the rooms, fading into the dark: a block of rock in each cell. Most of the time, the outer walls
// hide it. But walls sink when they would hide the hero.
//
// Some themes have rivers instead of walls. There, the blocks are land, and rivers run between the land and the floors
// of the rooms.
class Bedrock : public engine::Drawable {
 public:
  struct Block {
    engine::Vector2 position;
    float distance;  // from the nearest room
  };

  Bedrock();
  ~Bedrock() override;
  static void Describe(engine::Description<Bedrock>&) {}
  void SetTheme(config::Theme theme);
  // Leaves space for these rooms. `height` is that of the hero's room: the rock around it must match.
  void Surround(std::vector<engine::Rect> allRooms, float height);
  void Draw(engine::DrawList& list) override;

  const std::vector<Block>& BlocksAround(engine::Vector2 hero);  // those that can be seen

 private:
  const std::vector<engine::Vector2>& CellsAround(engine::Vector2 hero);
  float DistanceFromRooms(engine::Vector2 position) const;
  void DrawRivers(engine::DrawList& list);

  std::vector<std::unique_ptr<engine::Model>> models;  // different blocks, each as large as a cell
  std::unique_ptr<Water> water;                        // null if the theme has no rivers
  std::vector<engine::Rect> rooms;
  float ground = 0;  // height of the hero's room

  // The results of the functions above. They are members so that drawing allocates no memory.
  std::vector<engine::Vector2> cells;
  std::vector<Block> blocks;
};

}  // namespace world
