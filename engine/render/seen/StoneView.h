#pragma once
#include <vector>

#include "engine/core/Record.h"
#include "engine/render/seen/Drawn.h"

namespace engine {

// Shows the stone of a room. Walls nearer to the eye than the hero sink into the ground down to a low sill: one looks
// over them at him, at whom he fights, and at the ground about them. The next ones sink half as deep. Only pictures
// know of it.
class StoneView : public Drawn {
 public:
  struct Wall {
    Vector3 place;    // of its middle, in the room
    float reach = 0;  // from there, about; 0 for a single stretch
    float drop = 0;   // how deep it sinks
    MEMBERS(place, reach, drop)
  };

  static constexpr float Cell = 3;  // the width of a single stretch

  static void Describe(Description<StoneView>&) {}
  // The model's first part is the floor, the others are the walls. It must live as long as this.
  void Show(const Model& stone, std::span<const Wall> itsWalls);
  void Draw(DrawList& list) override;

  std::vector<size_t> WallsAt(Vector3 place) const;    // the nearest one, or two where they meet
  float SunkShare(size_t wall, const DrawList& list);  // in this picture

 private:
  void SinkWalls(const DrawList& list);
  void FindHiding(const DrawList& list);
  float GoalOf(size_t wall) const;

  const Model* model = nullptr;
  std::span<const Wall> walls;
  std::vector<std::vector<size_t>> neighbours;  // of each wall
  std::vector<bool> hides;                      // which walls must sink
  std::vector<float> sunk;                      // of each wall, the share of its way
  double seen = -1;                             // the time of the last picture
  std::vector<Matrix> placed;
};

}  // namespace engine
