#include "game/world/scenery/Stonework.h"

#include "engine/render/shapes/ModelSource.h"
#include "game/config/DungeonThemes.h"
#include "game/world/scenery/StoneCorner.h"
#include "game/world/scenery/StoneFace.h"
#include "game/world/scenery/dressing/Dressing.h"

namespace world {

using engine::Colour;
using engine::Mesh;
using engine::Vector3;

namespace {

constexpr float cell = PieceBuilder::cell, half = PieceBuilder::half;

constexpr float wallRows[] = {0.62f, 0.7f, 0.62f, 0.72f, 0.6f, 0.74f};  // together as high as the wall
constexpr float cliffRows[] = {0.47f, 0.53f};                           // together one floor level
constexpr float jointDepth = 0.12f;  // between the blocks of a wall, you see rock this far behind their surface

// `outwards` and `inwards` are measured from the face, which is at the edge of the cell.
constexpr Ledge foot{.bottom = -0.05f, .top = 0.25f, .outwards = 0.23f, .inwards = 0.27f, .bevel = 0.042f};
constexpr Ledge crown{.bottom = 3.93f, .top = 4.17f, .outwards = 0.125f, .inwards = 0.625f, .bevel = 0.034f};
constexpr Ledge cliffEdge{.bottom = 0.9f, .top = 1.04f, .outwards = 0.1f, .inwards = 0.24f, .bevel = 0.03f};

// When a wall sinks, the side of the next one becomes visible. There, the rock ends at the edge of the cell. Three
// other things are in front of it, each at a distance of its own. In the same plane, they would flicker.
constexpr float cutDepth = -0.005f;      // the background of the cut surface; negative because it is in front
constexpr float ledgeOverhang = 0.009f;  // the ends of the ledges
constexpr float cutStoneDepth = -0.02f;  // the flat stones of the cut surface

constexpr engine::Shading wallShading{.variation = 0.02f, .atFeet = 0.62f, .atHeight = 1.12f, .height = 3.2f},
    topShading{.variation = 0.04f, .atFeet = 1, .atHeight = 1};

// The top of a wall is dark, so as not to distract from the hero.
Colour CrownColour(const StonePalette& colours) {
  return colours.wall[0] * 0.7f;
}

// Adds rock that is as high as a wall.
void AddRock(PieceBuilder& piece, const FloorArea& area) {
  piece.AddBlock(area, 0, Stonework::wallHeight, 0, piece.colours.rock);
}

}  // namespace

Mesh Stonework::Wall(BarrierType type, int variant) const {
  if (type == BarrierType::Straight) return StraightWall(variant);
  if (type == BarrierType::Convex) return ConvexWall(variant);
  return ConcaveWall(variant);
}

// A face on the north side
Mesh Stonework::StraightWall(int variant) const {
  Mesh mesh = Face(variant);
  // The rock that you see between the blocks is part of the face. This rock is a little further back: in the same
  // plane, the two would flicker.
  constexpr float depth = jointDepth + 0.02f;
  PieceBuilder piece(colours, variant);
  AddRock(piece, {.west = -half, .east = half, .south = -half, .north = half - depth});
  mesh.Add(engine::MeshOf(piece.solids, wallShading));
  return mesh;
}

// Faces on the north and west sides, which meet at a corner
Mesh Stonework::ConvexWall(int variant) const {
  PieceBuilder piece(colours, variant);
  AddCornerRows(piece, wallRows);
  AddCornerLedge(piece, foot, ledgeOverhang, colours.trim);
  AddCornerLedge(piece, crown, ledgeOverhang, CrownColour(colours));
  // You see this rock between the blocks.
  AddRock(piece, {.west = -half + jointDepth, .east = half, .south = -half, .north = half - jointDepth});
  return engine::MeshOf(piece.solids, wallShading);
}

// No face: only the northeast corner of the cell touches the room. There, a block joins the crowns of the walls to the
// north and east.
Mesh Stonework::ConcaveWall(int variant) const {
  PieceBuilder piece(colours, variant);
  constexpr float size = 0.64f, end = half + ledgeOverhang;
  piece.AddBlock({.west = end - size, .east = end, .south = end - size, .north = end}, crown.bottom, crown.top,
                 crown.bevel, CrownColour(colours));
  AddRock(piece, {.west = -half, .east = half, .south = -half, .north = half});
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Rock() const {
  PieceBuilder piece(colours, 0);
  AddRock(piece, {.west = -half, .east = half, .south = -half, .north = half});
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Face(int variant) const {
  StoneFace face(colours, variant);
  face.AddRows(wallRows);
  face.AddPanel({-half, 0, cell, wallHeight}, jointDepth, colours.rock);
  face.AddLedge(foot, ledgeOverhang, colours.trim);
  face.AddLedge(crown, ledgeOverhang, CrownColour(colours));
  return engine::MeshOf(face.OnNorth(), wallShading);
}

// Flat stones on bare rock, two in each row
Mesh Stonework::CutSurface(int variant) const {
  StoneFace face(colours, variant);
  constexpr float top = 4.02f;  // the edge of Top()
  constexpr float bottom = -2;  // below the floor, because the wall that has sunk may be on a lower one
  face.AddPanel({-half, bottom, cell, top - bottom}, cutDepth, colours.rock);

  constexpr float gap = 0.05f;
  float y = 0;
  for (const float height : wallRows) {
    const float split = face.random.Range(-0.7f, 0.7f);
    for (const auto& [left, right] : {std::pair(-half, split), std::pair(split, half)}) {
      const engine::Rect stone{left + gap / 2, y + gap / 2, right - left - gap, height - gap};
      face.AddPanel(stone, cutStoneDepth, face.WallColour());
    }
    y += height;
  }
  return engine::MeshOf(face.OnNorth(), wallShading);
}

// Seen from above, with north at the top, the points of the relief are:
//
//   6 7 8      They form four squares, which begin at 0, 1, 3 and 4. Each square is split into two triangles, along
//   3 4 5      either of its diagonals.
//   0 1 2
Mesh Stonework::Top(std::span<const Vector3, 9> relief, int variant, bool hasFire) const {
  PieceBuilder piece(colours, variant);
  const auto randomColour = [&] {
    const bool isGround = config::HasRivers(theme);  // because these themes have no walls
    if (isGround) return piece.FloorColour();
    // The top of a wall is darker than the floor in every theme; otherwise it would distract from the hero.
    const float brightness = piece.random.Range(0.72f, 0.9f);
    return piece.WallColour() * brightness;
  };
  const auto add = [&](engine::Solid::Facet triangle) {
    piece.solids.push_back(engine::Solid::Sheet(std::move(triangle)).Painted(randomColour()));
  };
  for (const size_t first : {0, 1, 3, 4}) {
    const Vector3 southwest = relief[first], southeast = relief[first + 1];
    const Vector3 northwest = relief[first + 3], northeast = relief[first + 4];
    if (piece.random.Next(2) == 0) {
      add({southwest, northwest, northeast});
      add({southwest, northeast, southeast});
    } else {
      add({southwest, northwest, southeast});
      add({northwest, northeast, southeast});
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
      constexpr float overhang = 0;  // a cliff has no cut surface at its end
      face.AddLedge(cliffEdge, overhang, colours.trim);
      return engine::MeshOf(face.OnNorth(), wallShading);
    }
    case BarrierType::Convex:
      AddCornerRows(piece, cliffRows);
      AddCornerLedge(piece, cliffEdge, ledgeOverhang, colours.trim);  // reaches a little into the next pieces
      break;
    case BarrierType::Concave: {
      // A block joins the edges of the cliffs beside it.
      constexpr float size = 0.24f;
      piece.AddBlock({.west = half - size, .east = half, .south = half - size, .north = half}, cliffEdge.bottom,
                     cliffEdge.top, cliffEdge.bevel, colours.trim);
    }
  }
  return engine::MeshOf(piece.solids, wallShading);
}

}  // namespace world
