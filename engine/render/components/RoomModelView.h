#pragma once
#include <vector>

#include "engine/core/Record.h"
#include "engine/render/components/Drawable.h"

namespace engine {

// Shows the floor and walls of a room. A wall that hides the hero or their opponent from the camera sinks into the
// ground down to a low sill. It rises again when it is no longer in the way. Its neighbours sink half as deep, like
// steps. All this affects drawing only.
class RoomModelView : public Drawable {
 public:
  // A cell of the room's grid that is a wall, or a straight row of cells that sink as one.
  struct Wall {
    Vector3 position;  // of its centre, in the room's space
    float reach = 0;   // from there to the centre of its last cell; 0 for a single cell
    float drop = 0;    // how far it can sink
    MEMBERS(position, reach, drop)
  };

  static constexpr float Cell = 3;  // the width of a cell

  static void Describe(Description<RoomModelView>&) {}
  // The model's first part is the floor, the others are the walls. Both the model and the walls must outlive this
  // component.
  void Show(const Model& roomModel, std::span<const Wall> roomWalls);
  void Draw(DrawList& list) override;

  // For objects that hang on a wall and sink with it. WallsAt returns the index of the nearest wall, or of several
  // where walls meet. SinkFraction returns how far a wall has sunk in this frame, from 0 to 1.
  std::vector<size_t> WallsAt(Vector3 position) const;
  float SinkFraction(size_t wall, const DrawList& list);

 private:
  struct WallState {
    std::vector<size_t> neighbours;  // their indices
    bool isInTheWay = false;         // hides a character
    float lowered = 0;               // 0 is up, 1 is down
  };

  void FindWallsInTheWay(const DrawList& list);
  void MoveWalls(double seconds);
  float Goal(const WallState& wall) const;

  const Model* model = nullptr;
  std::span<const Wall> walls;
  std::vector<WallState> states;  // of each wall
  double lastMoved = -1;          // when the walls have last moved
  std::vector<Matrix> partMatrices;
};

}  // namespace engine
