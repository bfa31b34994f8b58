#pragma once
#include <vector>

#include "engine/render/components/Drawable.h"
#include "engine/render/components/Obstacle.h"
#include "engine/render/components/RoomWall.h"

namespace engine {

// Shows the floor and walls of a room. Walls that would hide the hero or their opponent sink into the ground, down to a
// low sill. They rise again when they are no longer in the way. This affects drawing only.
class RoomModelView : public Drawable {
 public:
  static void Describe(Description<RoomModelView>&) {}
  // The model's first part is the floor, the others are the walls. Both the model and the walls must outlive this
  // component.
  void Show(const Model& roomModel, std::span<const RoomWall> roomWalls);
  void Draw(DrawList& list) override;

  // Some objects hang on a wall and sink with it. They look up the indices of their walls once: there are several if
  // the object is where walls meet. In each frame, they call MoveWalls() and then SinkFraction().
  std::vector<size_t> WallsAt(Vector3 position) const;
  void MoveWalls(const DrawList& list);   // does nothing if the walls have already moved in this frame
  float SinkFraction(size_t wall) const;  // 0 if the wall is up, 1 if it has sunk

 private:
  struct WallState {
    std::vector<size_t> neighbours;  // indices of the walls in the next cells
    Obstacle obstacle;
    float lowered = 0;  // from 0 to 1; SinkFraction() adds easing
  };

  float Goal(const WallState& wall) const;

  const Model* model = nullptr;
  std::span<const RoomWall> walls;
  std::vector<WallState> states;     // of each wall
  double lastMoved = -1;             // time of the last MoveWalls(); -1 makes the first one finish all movements
  std::vector<Matrix> partMatrices;  // only used by Draw(); a member so that drawing allocates no memory
};

}  // namespace engine
