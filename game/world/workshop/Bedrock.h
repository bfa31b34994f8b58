#pragma once
#include <memory>
#include <vector>

#include "engine/core/Rect.h"
#include "engine/render/seen/Drawn.h"
#include "game/config/LevelClass.h"

namespace world {

class Water;

// The rock in which the rooms lie. One sees it over the walls at their edges that have sunk, until it is lost in the
// dark. In the plains it is the land beyond the rivers, with their water.
class Bedrock : public engine::Drawn {
 public:
  struct Stone {
    engine::Vector2 place;
    float depth;  // how far it lies in the rock, from the nearest room on
  };

  Bedrock();
  ~Bedrock() override;
  static void Describe(engine::Description<Bedrock>&) {}
  void SetTheme(config::LevelClass theme);
  void Surround(std::vector<engine::Rect> allRooms, float height);  // of the hero's room
  void Draw(engine::DrawList& list) override;

  const std::vector<Stone>& StonesAround(engine::Vector2 middle);  // wherever no room is

 private:
  const std::vector<engine::Vector2>& CellsAround(engine::Vector2 middle);
  float DepthAt(engine::Vector2 place) const;
  void DrawRivers(engine::DrawList& list);

  std::vector<std::unique_ptr<engine::Model>> models;  // of one cell each
  std::unique_ptr<Water> water;                        // only where there are rivers
  std::vector<engine::Rect> rooms;
  std::vector<engine::Vector2> cells;  // a picture asks for no memory
  std::vector<Stone> stones;
  float ground = 0;
};

}  // namespace world
