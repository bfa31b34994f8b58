#include "game/world/scenery/StoneCorner.h"

namespace world {

namespace {

// The sides of the cell, as on a map. The corner is in the northwest.
constexpr float west = -PieceBuilder::half, east = PieceBuilder::half;
constexpr float south = -PieceBuilder::half, north = PieceBuilder::half;

}  // namespace

void AddCornerRows(PieceBuilder& piece, std::span<const float> heights) {
  float bottom = 0;
  bool isLongOnNorth = piece.random.Next(2) == 0;
  for (const float height : heights) {
    const float length = piece.random.Range(1.0f, 1.4f);
    const float lengthOnNorth = isLongOnNorth ? length : StoneFace::blockDepth;
    const float lengthOnWest = isLongOnNorth ? StoneFace::blockDepth : length;

    // The other blocks of the row leave space for the one at the corner. If you look at the faces from outside, this is
    // at the right end of the north face, and at the left end of the west face.
    constexpr float leftEnd = -StoneFace::half, rightEnd = StoneFace::half;
    StoneFace northFace(piece.colours, piece.random.Next());
    StoneFace westFace(piece.colours, piece.random.Next());
    northFace.AddRow(leftEnd, rightEnd - lengthOnNorth, bottom, height);
    westFace.AddRow(leftEnd + lengthOnWest, rightEnd, bottom, height);
    piece.Add(northFace.OnNorth());
    piece.Add(westFace.OnWest());

    // From the corner, this block extends to the east along the north face, and to the south along the west face. It
    // sticks out a little. There are gaps between it and its neighbours.
    constexpr float outwards = 0.01f, gapBeside = 0.03f, gapAbove = 0.02f;
    const FloorArea block{.west = west - outwards,
                          .east = west + lengthOnNorth - gapBeside,
                          .south = north - lengthOnWest + gapBeside,
                          .north = north + outwards};
    piece.AddBlock(block, bottom + gapAbove, bottom + height - gapAbove, StoneFace::blockBevel, piece.WallColour());

    bottom += height;
    isLongOnNorth = !isLongOnNorth;
  }
}

// The ledge consists of two bars that overlap at the corner. If their surfaces were in the same plane, they would
// flicker. So the western bar is a little lower, and sticks out a little less.
void AddCornerLedge(PieceBuilder& piece, const Ledge& ledge, float overhang, engine::Colour colour) {
  const FloorArea alongNorth{.west = west - ledge.outwards,
                             .east = east + overhang,
                             .south = north - ledge.inwards,
                             .north = north + ledge.outwards};
  piece.AddBlock(alongNorth, ledge.bottom, ledge.top, ledge.bevel, colour);

  constexpr float less = 0.01f;
  const FloorArea alongWest{.west = west - ledge.outwards + less,
                            .east = west + ledge.inwards,
                            .south = south - overhang,
                            .north = north};  // inside the other bar
  piece.AddBlock(alongWest, ledge.bottom, ledge.top - less, ledge.bevel, colour);
}

}  // namespace world
