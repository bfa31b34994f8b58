#pragma once
#include <vector>

#include "engine/core/Record.h"
#include "engine/render/components/Drawable.h"

namespace engine {

// Shows the floor and walls of a room. Walls between the camera and the hero sink into the ground down to a low sill,
// so that the hero, their opponent and the ground around them stay visible. Adjacent walls sink half as deep. All this
// affects drawing only.
class RoomModelView : public Drawable {
 public:
  // A cell of the room's grid that is a wall, or several that sink as one.
  struct Wall {
    Vector3 position;  // of its centre, in the room's space
    float reach = 0;   // roughly from there to the centre of its outermost cell; 0 for a single cell
    float drop = 0;    // how far it can sink
    MEMBERS(position, reach, drop)
  };

  static constexpr float Cell = 3;  // the width of a cell

  static void Describe(Description<RoomModelView>&) {}
  // The model's first part is the floor, the others are the walls. Both the model and the walls must outlive this
  // component.
  void Show(const Model& roomModel, std::span<const Wall> roomWalls);
  void Draw(DrawList& list) override;

  std::vector<size_t> WallsAt(Vector3 position) const;    // the nearest one, or several where walls meet
  float SinkFraction(size_t wall, const DrawList& list);  // how far it has sunk in this frame, from 0 to 1

 private:
  void SinkWalls(const DrawList& list);
  void FindHidingWalls(const DrawList& list);
  float TargetProgress(size_t wall) const;

  const Model* model = nullptr;
  std::span<const Wall> walls;
  std::vector<std::vector<size_t>> neighbours;  // indices, for each wall
  std::vector<bool> hides;                      // walls that hide a character and must sink
  std::vector<float> sinkProgress;              // for each wall, from 0 to 1
  double lastDrawn = -1;                        // time of the last frame drawn
  std::vector<Matrix> partMatrices;
};

}  // namespace engine
