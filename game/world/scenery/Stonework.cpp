#include "game/world/scenery/Stonework.h"

#include "engine/render/shapes/ModelSource.h"
#include "game/config/FloorThemes.h"
#include "game/world/scenery/StoneFace.h"
#include "game/world/scenery/dressing/Dressing.h"

namespace world {

using engine::Box;
using engine::Colour;
using engine::Mesh;
using engine::Vector3;

namespace {

constexpr float cell = PieceBuilder::Cell, half = PieceBuilder::Half;

constexpr float wallRows[] = {0.62f, 0.7f, 0.62f, 0.72f, 0.6f, 0.74f};  // together as high as the wall
constexpr float cliffRows[] = {0.47f, 0.53f};                           // together one floor level
constexpr float jointDepth = 0.12f;  // how deep you can look between two blocks of a wall, until you see rock

constexpr Ledge foot{.bottom = -0.05f, .top = 0.25f, .outwards = 0.23f, .inwards = 0.27f, .bevel = 0.042f};
constexpr Ledge crown{.bottom = 3.93f, .top = 4.17f, .outwards = 0.125f, .inwards = 0.625f, .bevel = 0.034f};
constexpr Ledge cliffEdge{.bottom = 0.9f, .top = 1.04f, .outwards = 0.1f, .inwards = 0.24f, .bevel = 0.03f};

// Where a wall ends because the next one has sunk, you see three surfaces near the edge of the cell. In the same plane,
// they would flicker. So the rock of the wall ends at the edge, its Inside() sticks out a little, and its ledges a
// little more.
constexpr float insideOverhang = 0.005f, ledgeOverhang = 0.009f;

constexpr engine::Shading wallShading{.variation = 0.02f, .atFeet = 0.62f, .atHeight = 1.12f, .height = 3.2f},
    topShading{.variation = 0.04f, .atFeet = 1, .atHeight = 1};

// The top of a wall is dark, so as not to distract from the hero.
Colour CrownColour(const StonePalette& colours) {
  return colours.wall[0] * 0.7f;
}

// Fills a wall cell from its back right corner up to `left` and `front`.
void AddRock(PieceBuilder& piece, float left, float front) {
  piece.AddBlock(Box::Between({left, 0, -half}, {half, Stonework::WallHeight, front}), 0, piece.colours.rock);
}

void AddTriangle(PieceBuilder& piece, const std::array<Vector3, 3>& corners, Colour colour) {
  engine::Solid triangle;
  triangle.facets.push_back({corners.begin(), corners.end()});
  triangle.convex = false;
  piece.solids.push_back(std::move(triangle).Painted(colour));
}

}  // namespace

Mesh Stonework::Face(int variant) const {
  StoneFace face(colours, variant);
  face.AddRows(wallRows);
  face.AddPanel({-half, 0, cell, WallHeight}, jointDepth, colours.rock);
  face.AddLedge(foot, ledgeOverhang, colours.trim);
  face.AddLedge(crown, ledgeOverhang, CrownColour(colours));
  return engine::MeshOf(face.OnFront(), wallShading);
}

Mesh Stonework::Wall(BarrierType type, int variant) const {
  PieceBuilder piece(colours, variant);
  switch (type) {
    case BarrierType::Straight: {
      constexpr float behindFace = jointDepth + 0.02f;
      AddRock(piece, -half, half - behindFace);
      Mesh mesh = Face(variant);
      mesh.Add(engine::MeshOf(piece.solids, wallShading));
      return mesh;
    }
    case BarrierType::Inner:
      AddCornerRows(piece, wallRows);
      AddCornerLedge(piece, foot, ledgeOverhang, colours.trim);
      AddCornerLedge(piece, crown, ledgeOverhang, CrownColour(colours));
      AddRock(piece, -half + jointDepth, half - jointDepth);
      break;
    case BarrierType::Outer: {
      // It touches the room only at its front right corner. There, a block joins the crowns of the walls beside it.
      constexpr float size = 0.64f, end = half + ledgeOverhang;
      piece.AddBlock(Box::Between({end - size, crown.bottom, end - size}, {end, crown.top, end}), crown.bevel,
                     CrownColour(colours));
      AddRock(piece, -half, half);
    }
  }
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Rock() const {
  PieceBuilder piece(colours, 0);
  AddRock(piece, -half, half);
  return engine::MeshOf(piece.solids, wallShading);
}

// Flat stones on bare rock, two in each row.
Mesh Stonework::Inside(int variant) const {
  StoneFace face(colours, variant);
  constexpr float top = 4.02f;  // the edge of Top()
  constexpr float bottom = -2;  // below the floor, because the wall that has sunk may be on a lower one
  face.AddPanel({-half, bottom, cell, top - bottom}, -insideOverhang, colours.rock);

  constexpr float gap = 0.05f, stoneOverhang = 0.02f;
  float y = 0;
  for (const float height : wallRows) {
    const float split = face.random.Range(-0.7f, 0.7f);
    for (const auto& [left, right] : {std::pair(-half, split), std::pair(split, half)}) {
      const engine::Rect stone{left + gap / 2, y + gap / 2, right - left - gap, height - gap};
      face.AddPanel(stone, -stoneOverhang, face.WallColour());
    }
    y += height;
  }
  return engine::MeshOf(face.OnFront(), wallShading);
}

// The nine points form four squares. Each is split into two triangles, along either of its diagonals.
Mesh Stonework::Top(std::span<const Vector3, 9> relief, int variant, bool hasFire) const {
  PieceBuilder piece(colours, variant);
  const auto add = [&](const std::array<Vector3, 3>& corners) {
    const bool isMeadow = config::HasRivers(theme);
    if (isMeadow) return AddTriangle(piece, corners, piece.FloorColour());
    // Rock is darker than the floor in every level theme; otherwise it would distract from the hero.
    const float brightness = piece.random.Range(0.72f, 0.9f);
    AddTriangle(piece, corners, piece.WallColour() * brightness);
  };
  for (const size_t first : {0, 1, 3, 4}) {
    const Vector3 backLeft = relief[first], backRight = relief[first + 1];
    const Vector3 frontLeft = relief[first + 3], frontRight = relief[first + 4];
    if (piece.random.Next(2) == 0) {
      add({backLeft, frontLeft, frontRight});
      add({backLeft, frontRight, backRight});
    } else {
      add({backLeft, frontLeft, backRight});
      add({frontLeft, frontRight, backRight});
    }
  }
  const Vector3 middle = relief[4];
  Dressing(theme).AddLitter(piece, middle, hasFire);
  return engine::MeshOf(piece.solids, topShading);
}

Mesh Stonework::Cliff(BarrierType type, int variant) const {
  PieceBuilder piece(colours, variant);
  switch (type) {
    case BarrierType::Straight: {
      StoneFace face(colours, variant);
      face.AddRows(cliffRows);
      face.AddLedge(cliffEdge, 0, colours.trim);
      return engine::MeshOf(face.OnFront(), wallShading);
    }
    case BarrierType::Inner:
      AddCornerRows(piece, cliffRows);
      AddCornerLedge(piece, cliffEdge, ledgeOverhang, colours.trim);
      break;
    case BarrierType::Outer: {
      // A block joins the edges of the cliffs beside it.
      constexpr float size = 0.24f;
      piece.AddBlock(Box::Between({half - size, cliffEdge.bottom, half - size}, {half, cliffEdge.top, half}),
                     cliffEdge.bevel, colours.trim);
    }
  }
  return engine::MeshOf(piece.solids, wallShading);
}

}  // namespace world
