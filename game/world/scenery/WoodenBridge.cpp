#include "game/world/scenery/WoodenBridge.h"

#include "engine/core/Random.h"
#include "engine/render/shapes/ModelSource.h"
#include "game/world/rooms/RoomGrid.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Solid;
using engine::Vector3;

namespace {

constexpr float length = RoomGrid::cellSize;     // of this half of the bridge, along z
constexpr float width = 2 * RoomGrid::cellSize;  // along x
constexpr const char *plankWood = "#7C5843", *darkWood = "#33262A", *beamWood = "#5C4034", *railWood = "#8A6448";

// A point of the bridge, `above` units above the ground that creatures walk on. `share` is 0 at the bank and 1 in the
// middle of the bridge.
Vector3 PointAt(float share, float x, float above) {
  return {x, StairInfo::RiseOfBridge(share) + above, share * length - length / 2};
}

// A board that follows the arch of the bridge.
struct Board {
  float width;  // along x, even if this is its longer side
  float thickness;
  float x = 0;             // of its middle
  float above;             // how far its middle is above the ground that creatures walk on
  float from = 0, to = 1;  // shares of the way to the middle of the bridge
  const char* wood;
};

Solid MakeBoard(const Board& board, engine::Random& random) {
  const Vector3 begin = PointAt(board.from, board.x, board.above), end = PointAt(board.to, board.x, board.above);
  return Solid::Box({board.width, board.thickness, Distance(begin, end)}, 0.02f)
      .Transformed(Matrix::FromTransform((begin + end) / 2, engine::Rotation::Look(end - begin)))
      .Painted(Colour::FromHex(board.wood) * random.Range(0.9f, 1.08f));
}

}  // namespace

engine::Mesh HalfBridge(int variant) {
  engine::Random random(variant);
  std::vector<Solid> solids;
  const auto add = [&](const Board& board) { solids.push_back(MakeBoard(board, random)); };

  // Planks lie across the bridge, one behind the other. All of them together cover the way to its middle.
  constexpr int planks = 7;
  constexpr float plankShare = 1.0f / planks, gap = 0.012f;  // shares of the way
  for (int i = 0; i < planks; ++i) {
    add({.width = width - 0.2f,
         .thickness = 0.12f,
         .x = random.Range(-0.05f, 0.05f),
         .above = -0.06f,
         .from = i * plankShare + gap,
         .to = (i + 1) * plankShare - gap,
         .wood = plankWood});
  }
  // Dark boards hide glints of water in the gaps between the planks.
  for (const float from : {0.0f, 0.5f}) {
    add({.width = width - 0.4f,
         .thickness = 0.04f,
         .above = -0.16f,
         .from = from,
         .to = from + 0.5f,
         .wood = darkWood});
  }

  // On the left and right, there is a rail on posts, and a beam that carries the planks.
  constexpr int posts = 3;  // on each side
  constexpr float railHeight = 0.9f, railX = width / 2 - 0.18f;
  for (const float x : {-railX, railX}) {
    const float beamX = x * 0.94f;  // a little further in
    add({.width = 0.24f, .thickness = 0.3f, .x = beamX, .above = -0.28f, .wood = beamWood});
    for (int i = 0; i < posts; ++i) {
      const float from = static_cast<float>(i) / posts;
      add({.width = 0.14f,
           .thickness = 0.12f,
           .x = x,
           .above = railHeight,
           .from = from,
           .to = from + 1.0f / posts,
           .wood = railWood});
      const Vector3 post = PointAt(from, x, railHeight / 2) + Vector3{0, 0, 0.1f};
      solids.push_back(Solid::Box({0.18f, railHeight + 0.16f, 0.18f}, 0.03f)
                           .Transformed(Matrix::FromTransform(post, {}))
                           .Painted(Colour::FromHex(beamWood)));
    }
  }
  return engine::MeshOf(solids, {.variation = 0.02f, .atFeet = 1, .atHeight = 1});
}

}  // namespace world
