#include "game/world/scenery/Stonework.h"

#include "engine/render/shapes/ModelSource.h"
#include "game/config/FloorThemes.h"
#include "game/world/scenery/PieceBuilder.h"
#include "game/world/scenery/dressing/Dressing.h"

namespace world {

using engine::Matrix;
using engine::Mesh;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

constexpr float cell = PieceBuilder::Cell, half = cell / 2;
constexpr float wallCourses[] = {0.62f, 0.7f, 0.62f, 0.72f, 0.6f, 0.74f};  // together as high as the wall
constexpr float cliffCourses[] = {0.47f, 0.53f};
constexpr float joint = 0.12f;  // depth of the gaps between the blocks of a wall
// Surfaces in the same plane flicker. So where a wall ends, its ledges stick out a little further than the rough face,
// and the face further than the rock behind it.
constexpr float overhang = 0.009f, roughness = 0.005f;

// A bar of stone along a face.
struct Ledge {
  float height, depth, bevel;
  float y, z;  // of its middle; z counts from the front of the face into the wall
};
constexpr Ledge foot{.height = 0.3f, .depth = 0.5f, .bevel = 0.042f, .y = 0.1f, .z = 0.02f};
constexpr Ledge crown{.height = 0.24f, .depth = 0.75f, .bevel = 0.034f, .y = 4.05f, .z = 0.25f};
// Its top is just above the upper floor.
constexpr Ledge cliffEdge{.height = 0.14f, .depth = 0.34f, .bevel = 0.03f, .y = 0.97f, .z = 0.07f};

constexpr engine::Shading wallShading{.variation = 0.02f, .atFeet = 0.62f, .atHeight = 1.12f, .height = 3.2f},
    floorShading{.variation = 0.02f, .atFeet = 1, .atHeight = 1},
    topShading{.variation = 0.04f, .atFeet = 1, .atHeight = 1};

// One floor slab, given by its edges.
void AddSlab(PieceBuilder& builder, float left, float right, float back, float front) {
  const Vector3 size{right - left - 0.06f, 0.4f, front - back - 0.06f};
  const float tilt = 0.35f;
  const float roll = builder.random.Range(-tilt, tilt), pitch = builder.random.Range(-tilt, tilt);
  const Rotation rotation = Rotation::Euler(pitch, 0, roll);
  const Vector3 centre{(left + right) / 2, builder.random.Range(-0.035f, 0.015f) - size.y / 2, (back + front) / 2};
  builder.solids.push_back(Solid::Box(size, 0.045f)
                               .Transformed(Matrix::FromTransform(centre, rotation))
                               .Painted(builder.FloorColour())
                               .Facing(engine::up));
}

void AddFacet(PieceBuilder& builder, const std::array<Vector3, 3>& corners, engine::Colour colour) {
  Solid facet;
  facet.facets.push_back({corners.begin(), corners.end()});
  facet.convex = false;
  builder.solids.push_back(std::move(facet).Painted(colour));
}

void AddLedge(PieceBuilder& face, const Ledge& ledge, float width, engine::Colour colour) {
  face.Add({width, ledge.height, ledge.depth}, ledge.bevel, {0, ledge.y, ledge.z}, colour);
}

// Adds a ledge along both faces of a convex corner.
void AddCornerLedge(PieceBuilder& builder, const Ledge& ledge, engine::Colour colour) {
  constexpr float step = 0.01f;  // keeps the surfaces apart where the two parts overlap; otherwise, they would flicker
  const auto [height, depth, bevel, y, z] = ledge;
  const float out = depth / 2 - z;  // how far it sticks out
  builder.Add({cell + out + overhang, height, depth}, bevel, {(overhang - out) / 2, y, half + out - depth / 2}, colour);
  builder.Add({depth - step, height - step, cell + overhang}, bevel,
              {(depth + step) / 2 - out - half, y - step / 2, -overhang / 2}, colour);
}

// A board that follows the arch of a bridge. `from` and `to` are 0 at the bank and 1 in the middle of the bridge.
void AddBoard(PieceBuilder& builder, engine::Vector2 thickness, float x, float above, float from, float to,
              const char* colour) {
  const auto at = [&](float share) { return Vector3{x, RoomGrid::BridgeHeight(share) + above, share * cell - half}; };
  const Vector3 begin = at(from), end = at(to);
  builder.solids.push_back(Solid::Box({thickness.x, thickness.y, Distance(begin, end)}, 0.02f)
                               .Transformed(Matrix::FromTransform((begin + end) / 2, Rotation::Look(end - begin)))
                               .Painted(engine::Colour::FromHex(colour) * builder.random.Range(0.9f, 1.08f)));
}

// The steps match the ground height in RoomGrid: steep at first, then a broad last tread.
constexpr struct {
  float begin, height;
} steps[] = {{0, 0.2f}, {0.18f, 0.45f}, {0.36f, 0.7f}, {0.54f, 0.94f}, {0.72f, 1.02f}};

// A block of a step, on top of the step below. Its edges are in cells from the lower left corner of the cell.
void AddStep(PieceBuilder& builder, float left, float back, float right, float front, float bottom, float top) {
  const Vector3 size{(right - left) * cell - 0.03f, top - bottom, (front - back) * cell - 0.03f};
  if (size.x <= 0 || size.z <= 0) return;
  const float bevel = std::min(0.045f, size.y / 3);
  builder.Add(size, bevel, {(left + right) * half - half, (bottom + top) / 2, (back + front) * half - half},
              builder.FloorColour());
}

}  // namespace

Mesh Stonework::Facing(int variant) const {
  PieceBuilder face(colours, variant), piece(colours, variant);
  face.AddCourses(wallCourses);
  face.solids.push_back(
      PieceBuilder::Block({cell, WallHeight, 0.1f}, 0, {0, WallHeight / 2, joint + 0.05f}, colours.rock)
          .Facing(-engine::forward));
  AddLedge(face, foot, cell + 2 * overhang, colours.trim);
  AddLedge(face, crown, cell + 2 * overhang, face.CrownColour());
  piece.Append(face, 180);
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Wall(BarrierType type, int variant) const {
  PieceBuilder piece(colours, variant);
  if (type == BarrierType::Straight) {
    Mesh mesh = Facing(variant);
    constexpr float front = joint + 0.02f;  // behind the rock between the blocks of the face
    piece.Add({cell, WallHeight, cell - front}, 0, {0, WallHeight / 2, -front / 2}, colours.rock);
    mesh.Add(engine::MeshOf(piece.solids, wallShading));
    return mesh;
  }
  if (type == BarrierType::Inner) {
    piece.AddCorner(wallCourses);
    AddCornerLedge(piece, foot, colours.trim);
    AddCornerLedge(piece, crown, piece.CrownColour());
    piece.Add({cell - joint, WallHeight, cell - joint}, 0, {joint / 2, WallHeight / 2, -joint / 2}, colours.rock);
  } else {
    constexpr float size = 0.64f, middle = half + overhang - size / 2;
    piece.Add({size, crown.height, size}, crown.bevel, {middle, crown.y, middle}, piece.CrownColour());
    piece.Add({cell, WallHeight, cell}, 0, {0, WallHeight / 2, 0}, colours.rock);
  }
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Rock() const {
  PieceBuilder piece(colours, 0);
  piece.Add({cell, WallHeight, cell}, 0, {0, WallHeight / 2, 0}, colours.rock);
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Inside(int variant) const {
  PieceBuilder face(colours, variant), piece(colours, variant);
  constexpr float top = 4.02f, bottom = -2;  // up to the edge of Top(); below the floor if the next wall is lower
  face.solids.push_back(
      PieceBuilder::Block({cell, top - bottom, 0.1f}, 0, {0, (top + bottom) / 2, 0.05f - roughness}, colours.rock)
          .Facing(-engine::forward));
  float y = 0;
  for (float height : wallCourses) {
    const float split = face.random.Range(-0.7f, 0.7f);  // each course has two blocks
    for (auto [left, right] : {std::pair(-half, split), std::pair(split, half)}) {
      face.solids.push_back(PieceBuilder::Block({right - left - 0.05f, height - 0.05f, 0.1f}, 0,
                                                {(left + right) / 2, y + height / 2, 0.03f}, face.WallColour())
                                .Facing(-engine::forward));
    }
    y += height;
  }
  piece.Append(face, 180);
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Top(std::span<const Vector3, 9> relief, int variant, bool hasFire) const {
  PieceBuilder piece(colours, variant);
  const auto add = [&](const std::array<Vector3, 3>& corners) {
    if (config::HasRivers(theme)) return AddFacet(piece, corners, piece.FloorColour());
    // Rock is darker than the floor in every level theme; otherwise it would distract from the hero.
    const float brightness = piece.random.Range(0.72f, 0.9f);
    AddFacet(piece, corners, piece.WallColour() * brightness);
  };
  for (size_t corner : {0, 1, 3, 4}) {
    const Vector3 a = relief[corner], b = relief[corner + 3], c = relief[corner + 4], d = relief[corner + 1];
    const bool splitsAlongAC = piece.random.Next(2) == 0;  // otherwise along the other diagonal, BD
    add(splitsAlongAC ? std::array{a, b, c} : std::array{a, b, d});
    add(splitsAlongAC ? std::array{a, c, d} : std::array{b, c, d});
  }
  Dressing(theme).AddLitter(piece, relief[4], hasFire);
  return engine::MeshOf(piece.solids, topShading);
}

Mesh Stonework::Bridge(int variant) const {
  constexpr int planks = 7, rails = 3;
  constexpr float railHeight = 0.9f, edge = cell - 0.18f;
  PieceBuilder piece(colours, variant);
  for (int i = 0; i < planks; ++i) {
    constexpr float width = 1.0f / planks, gap = 0.012f;
    AddBoard(piece, {2 * cell - 0.2f, 0.12f}, piece.random.Range(-0.05f, 0.05f), -0.06f, i * width + gap,
             (i + 1) * width - gap, "#7C5843");
  }
  AddBoard(piece, {2 * cell - 0.4f, 0.04f}, 0, -0.16f, 0, 0.5f, "#33262A");  // hides glints of water in the gaps
  AddBoard(piece, {2 * cell - 0.4f, 0.04f}, 0, -0.16f, 0.5f, 1, "#33262A");
  for (float side : {-edge, edge}) {
    AddBoard(piece, {0.24f, 0.3f}, side * 0.94f, -0.28f, 0, 1, "#5C4034");
    for (int i = 0; i < rails; ++i) {
      const float share = static_cast<float>(i) / rails;
      AddBoard(piece, {0.14f, 0.12f}, side, railHeight, share, share + 1.0f / rails, "#8A6448");
      const float foot = RoomGrid::BridgeHeight(share);
      piece.Add({0.18f, railHeight + 0.16f, 0.18f}, 0.03f, {side, foot + railHeight / 2, share * cell - half + 0.1f},
                engine::Colour::FromHex("#5C4034"));
    }
  }
  return engine::MeshOf(piece.solids, floorShading);
}

Mesh Stonework::Floor(int variant) const {
  PieceBuilder piece(colours, variant);
  switch (variant % 3) {
    case 0:
      AddSlab(piece, -half, 0, -half, 0);
      AddSlab(piece, 0, half, -half, 0);
      AddSlab(piece, -half, 0, 0, half);
      AddSlab(piece, 0, half, 0, half);
      break;
    case 1:
      AddSlab(piece, -half, 0, -half, half);
      AddSlab(piece, 0, half, -half, half);
      break;
    default:
      AddSlab(piece, -half, 0.5f, -half, 0.5f);
      AddSlab(piece, 0.5f, half, -half, 0.5f);
      AddSlab(piece, -half, 0, 0.5f, half);
      AddSlab(piece, 0, half, 0.5f, half);
  }
  return engine::MeshOf(piece.solids, floorShading);
}

Mesh Stonework::Ground(float width, float depth) const {
  PieceBuilder piece(colours, 0);
  piece.solids.push_back(PieceBuilder::Block({width, 0.1f, depth}, 0, {0, -0.17f, 0}, colours.gap).Facing(engine::up));
  return engine::MeshOf(piece.solids, floorShading);
}

Mesh Stonework::Stair(BarrierType type, int variant) const {
  PieceBuilder piece(colours, variant);
  float bottom = 0;
  for (auto [begin, top] : steps) {
    if (type == BarrierType::Straight) {
      const float split = piece.random.Range(0.35f, 0.65f);  // each step has two blocks
      AddStep(piece, 0, begin, split, 1, bottom, top);
      AddStep(piece, split, begin, 1, 1, bottom, top);
    } else if (type == BarrierType::Inner) {
      AddStep(piece, begin, 0, 1, 1, bottom, top);
      AddStep(piece, 0, begin, begin, 1, bottom, top);
    } else {
      AddStep(piece, -1, 0, 1 - begin, 1 - begin, bottom, top);
      AddStep(piece, 0, -1, 1 - begin, 0, bottom, top);
    }
    bottom = top;
  }
  return engine::MeshOf(piece.solids, floorShading);
}

Mesh Stonework::Cliff(BarrierType type, int variant) const {
  PieceBuilder piece(colours, variant);
  if (type == BarrierType::Straight) {
    PieceBuilder face(colours, variant);
    face.AddCourses(cliffCourses);
    AddLedge(face, cliffEdge, cell, colours.trim);
    piece.Append(face, 180);
  } else if (type == BarrierType::Inner) {
    piece.AddCorner(cliffCourses);
    AddCornerLedge(piece, cliffEdge, colours.trim);
  } else {
    constexpr float size = 0.24f, middle = half - size / 2;
    piece.Add({size, cliffEdge.height, size}, cliffEdge.bevel, {middle, cliffEdge.y, middle}, colours.trim);
  }
  return engine::MeshOf(piece.solids, wallShading);
}

}  // namespace world
