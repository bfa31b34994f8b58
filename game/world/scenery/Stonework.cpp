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
constexpr float jointDepth = 0.12f;  // how deep you can look between two blocks of a wall, until you see rock

// `outwards` and `inwards` are measured from the face, which is at the edge of the cell.
constexpr Ledge foot{.bottom = -0.05f, .top = 0.25f, .outwards = 0.23f, .inwards = 0.27f, .bevel = 0.042f};
constexpr Ledge crown{.bottom = 3.93f, .top = 4.17f, .outwards = 0.125f, .inwards = 0.625f, .bevel = 0.034f};
constexpr Ledge cliffEdge{.bottom = 0.9f, .top = 1.04f, .outwards = 0.1f, .inwards = 0.24f, .bevel = 0.03f};

// The end of a wall becomes visible when the next wall sinks. If surfaces were in the same plane there, they would
// flicker. So while the rock of the wall ends at the edge of its cell, these stick out by different distances:
constexpr float cutOverhang = 0.005f;    // the background of the cut surface
constexpr float ledgeOverhang = 0.009f;  // the ledges
constexpr float stoneOverhang = 0.02f;   // the flat stones of the cut surface

constexpr engine::Shading wallShading{.variation = 0.02f, .atFeet = 0.62f, .atHeight = 1.12f, .height = 3.2f},
    topShading{.variation = 0.04f, .atFeet = 1, .atHeight = 1};

// The top of a wall is dark, so as not to distract from the hero.
Colour CrownColour(const StonePalette& colours) {
  return colours.wall[0] * 0.7f;
}

// Fills a wall cell. Where the west or north side has a face, the rock stays behind it by these distances.
void AddRock(PieceBuilder& piece, float behindWest = 0, float behindNorth = 0) {
  piece.AddBlock({.west = -half + behindWest, .east = half, .south = -half, .north = half - behindNorth}, 0,
                 Stonework::wallHeight, 0, piece.colours.rock);
}

}  // namespace

Mesh Stonework::Face(int variant) const {
  StoneFace face(colours, variant);
  face.AddRows(wallRows);
  face.AddPanel({-half, 0, cell, wallHeight}, jointDepth, colours.rock);
  face.AddLedge(foot, ledgeOverhang, colours.trim);
  face.AddLedge(crown, ledgeOverhang, CrownColour(colours));
  return engine::MeshOf(face.OnNorth(), wallShading);
}

Mesh Stonework::Wall(BarrierType type, int variant) const {
  PieceBuilder piece(colours, variant);
  switch (type) {
    case BarrierType::Straight: {
      // The rock that you see between the blocks is part of Face(). The rock of the cell is a little further back. In
      // the same plane, the two would flicker.
      constexpr float behindFace = jointDepth + 0.02f;
      AddRock(piece, 0, behindFace);
      Mesh mesh = Face(variant);
      mesh.Add(engine::MeshOf(piece.solids, wallShading));
      return mesh;
    }
    case BarrierType::Convex:
      AddCornerRows(piece, wallRows);
      AddCornerLedge(piece, foot, ledgeOverhang, colours.trim);
      AddCornerLedge(piece, crown, ledgeOverhang, CrownColour(colours));
      AddRock(piece, jointDepth, jointDepth);  // here, you see this rock between the blocks
      break;
    case BarrierType::Concave: {
      // It touches the room only at its northeast corner. There, a block joins the crowns of the walls beside it.
      constexpr float size = 0.64f, end = half + ledgeOverhang;
      piece.AddBlock({.west = end - size, .east = end, .south = end - size, .north = end}, crown.bottom, crown.top,
                     crown.bevel, CrownColour(colours));
      AddRock(piece);
    }
  }
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Rock() const {
  PieceBuilder piece(colours, 0);
  AddRock(piece);
  return engine::MeshOf(piece.solids, wallShading);
}

// Flat stones on bare rock, two in each row. They are in front of the edge of the cell, so their depths are negative.
Mesh Stonework::CutSurface(int variant) const {
  StoneFace face(colours, variant);
  constexpr float top = 4.02f;  // the edge of Top()
  constexpr float bottom = -2;  // below the floor, because the wall that has sunk may be on a lower one
  face.AddPanel({-half, bottom, cell, top - bottom}, -cutOverhang, colours.rock);

  constexpr float gap = 0.05f;
  float y = 0;
  for (const float height : wallRows) {
    const float split = face.random.Range(-0.7f, 0.7f);
    for (const auto& [left, right] : {std::pair(-half, split), std::pair(split, half)}) {
      const engine::Rect stone{left + gap / 2, y + gap / 2, right - left - gap, height - gap};
      face.AddPanel(stone, -stoneOverhang, face.WallColour());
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
    const bool isMeadow = config::HasRivers(theme);
    if (isMeadow) return piece.FloorColour();
    // Rock is darker than the floor in every theme; otherwise it would distract from the hero.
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
