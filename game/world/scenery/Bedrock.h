#pragma once
#include <memory>
#include <vector>

#include "engine/core/Rect.h"
#include "engine/render/components/Drawable.h"
#include "game/config/LevelClass.h"

namespace world {

class Water;

// The rock around the rooms, which fades into the dark. It is visible behind outer walls that have sunk so as not to
// hide the hero. In the plains it is the land beyond the rivers, including their water.
class Bedrock : public engine::Drawable {
 public:
  struct Stone {
    engine::Vector2 position;
    float depth;  // distance from the nearest room
  };

  Bedrock();
  ~Bedrock() override;
  static void Describe(engine::Description<Bedrock>&) {}
  void SetTheme(config::LevelClass theme);
  void Surround(std::vector<engine::Rect> allRooms, float height);  // height: of the hero's room
  void Draw(engine::DrawList& list) override;

  const std::vector<Stone>& StonesAround(engine::Vector2 middle);  // one per visible cell outside the rooms

 private:
  const std::vector<engine::Vector2>& CellsAround(engine::Vector2 middle);
  float DepthAt(engine::Vector2 position) const;
  void DrawRivers(engine::DrawList& list);

  std::vector<std::unique_ptr<engine::Model>> models;  // each fills one cell
  std::unique_ptr<Water> water;                        // null without rivers
  std::vector<engine::Rect> rooms;
  std::vector<engine::Vector2> cells;  // reused, so that drawing allocates no memory
  std::vector<Stone> stones;
  float ground = 0;
};

}  // namespace world
