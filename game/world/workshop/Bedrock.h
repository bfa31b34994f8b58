#pragma once
#include <memory>
#include <vector>

#include "engine/core/Rect.h"
#include "engine/render/seen/Drawn.h"
#include "game/config/LevelClass.h"

namespace world {

// The rock in which the rooms lie. One sees it over the walls at their edges that have sunk, until it is lost in the
// dark.
class Bedrock : public engine::Drawn {
 public:
  struct Stone {
    engine::Vector2 place;
    float depth;  // how far it lies in the rock, from the nearest room on
  };

  static void Describe(engine::Description<Bedrock>&) {}
  void SetTheme(config::LevelClass theme);
  void Surround(std::vector<engine::Rect> allRooms, float height);  // of the hero's room
  void Draw(engine::DrawList& list) override;

  const std::vector<Stone>& StonesAround(engine::Vector2 middle);  // wherever no room is

 private:
  std::vector<std::unique_ptr<engine::Model>> models;  // of one cell each
  std::vector<engine::Rect> rooms;
  std::vector<Stone> stones;  // a picture asks for no memory
  float ground = 0;
};

}  // namespace world
