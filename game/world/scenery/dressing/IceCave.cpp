#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Ice caves: a stream runs through the ice, or did until it froze.
//
// The end of this file lists the pieces that rooms are decorated with, and the function that builds each.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char *ice = "#284874", *crystal = "#46E0FF", *paleCrystal = "#9CC8EE", *snow = "#7D9DC4";

// A crack in the ice: a thin, light line.
void AddCrack(PieceBuilder& builder, Vector2 begin, Vector2 end) {
  const Vector2 along = end - begin;
  const Vector2 across = engine::Normalized(Vector2(along.y, -along.x));
  // It gets narrower, but doesn't end in a point: where it is thinner than a pixel, it would twinkle.
  const Vector2 halfWidth = across * 0.022f;
  const Vector2 halfEndWidth = halfWidth * 0.5f;
  builder.AddSheet({begin - halfWidth, end - halfEndWidth, end + halfEndWidth, begin + halfWidth}, onSlabs + 0.01f,
                   Colour::FromHex("#7FA3C8"), 0);
}

// The frozen stream, which leads from door to door. Each section ends with a random width. Only at the edge of the
// cell, the width is always the same, so that the stream continues in the next cell.
void AddStream(PieceBuilder& builder, float from) {
  constexpr float halfWidthAtEdge = 0.62f;
  float left = -halfWidthAtEdge, right = halfWidthAtEdge;
  for (float begin = from; begin < PieceBuilder::half - 0.01f;) {
    const float end = EndOfSection(begin);
    const bool isAtEdge = end == PieceBuilder::half;
    const float nextLeft = isAtEdge ? -halfWidthAtEdge : builder.random.Range(-0.95f, -0.45f);
    const float nextRight = isAtEdge ? halfWidthAtEdge : builder.random.Range(0.45f, 0.95f);

    // Two triangles in different shades
    builder.AddSheet({{left, begin}, {nextLeft, end}, {nextRight, end}}, onSlabs, RandomShade(builder, ice, 0.8f, 1));
    builder.AddSheet({{left, begin}, {nextRight, end}, {right, begin}}, onSlabs, RandomShade(builder, ice, 0.8f, 1));

    const bool isCracked = builder.random.Next(2) == 0;
    if (isCracked) {
      const Vector2 crackEnd{builder.random.Range(-0.4f, 0.4f), end};
      const Vector2 crackBegin{builder.random.Range(-0.4f, 0.4f), begin + 0.1f};
      AddCrack(builder, crackBegin, crackEnd);
    }
    left = nextLeft;
    right = nextRight;
    begin = end;
  }
}

// A frozen puddle. Somebody stepped on the middle of it, and the cracks spread from there.
void AddFrozenWater(PieceBuilder& builder, float radius, int cracks) {
  AddPuddle(builder, radius, Colour::FromHex(ice));
  for (int i = 0; i < cracks; ++i) {
    const float turn = 360 * (static_cast<float>(i) + builder.random.Range(0, 0.6f)) / static_cast<float>(cracks);
    AddCrack(builder, {}, Rotated({0, radius * builder.random.Range(0.45f, 0.75f)}, turn));
  }
}

void AddPond(PieceBuilder& builder) {
  AddFrozenWater(builder, Dressing::crossingReach + 0.5f, 5);
}

void AddFrozenPuddle(PieceBuilder& builder) {
  AddFrozenWater(builder, 0.9f, 3);
}

// Along walls

void AddSnowAtWall(PieceBuilder& builder) {
  for (int i = builder.random.Next(1, 4); i > 0; --i) {
    const float size = builder.random.Range(0.07f, 0.19f);
    const Vector3 position{builder.random.Range(-0.7f, 0.7f), 0, builder.random.Range(-0.55f, -0.25f)};
    AddStone(builder, {size * 3.6f, size, size * 1.5f}, position, Colour::FromHex(snow));
  }
}

// Two blocks of ice that used to be stacked, with snow on the larger one.
void AddIceBlocks(PieceBuilder& builder) {
  builder.AddObject(Solid::Box({0.6f, 0.5f, 0.5f}, 0.05f), {-0.35f, 0.24f, -0.44f},
                    Rotation::Euler(0, builder.random.Range(-15, 15), 0), Colour::FromHex("#8DB8E0"), 0.05f);
  builder.AddObject(Solid::Box({0.42f, 0.36f, 0.4f}, 0.05f), {0.3f, 0.17f, -0.48f},
                    Rotation::Euler(0, builder.random.Range(-40, 40), 0), Colour::FromHex("#A9CCEC"), 0.05f);
  AddStone(builder, {0.32f, 0.09f, 0.26f}, {-0.35f, 0.5f, -0.44f}, Colour::FromHex("#C4D8EE"));
}

void AddIceSupplies(PieceBuilder& builder) {
  switch (builder.random.Next(3)) {
    case 0:
      return AddGems(builder, {0, 0, -0.34f}, 0.4f, crystal, 0.8f);
    case 1:
      return AddGems(builder, {0, 0, -0.34f}, 0.46f, paleCrystal, 0.1f);
    default:
      AddIceBlocks(builder);
  }
}

// On top of the walls

// Long drifts, shaped by the wind.
void AddSnow(PieceBuilder& builder, Vector3 middle) {
  for (int i = builder.random.Next(3); i > 0; --i) {
    const float length = builder.random.Range(0.45f, 0.8f);
    const Vector3 position = middle + RandomOffset(builder, 0.7f) - engine::up * 0.05f;
    AddStone(builder, {length, 0.18f, length * builder.random.Range(0.45f, 0.7f)}, position, Colour::FromHex(snow),
             true);
  }
}

void AddIceLitter(PieceBuilder& builder, Vector3 middle) {
  const int roll = builder.random.Next(8);
  if (roll == 0) AddGems(builder, middle + RandomOffset(builder, 0.5f), 0.42f, crystal, 0.7f);
  if (roll == 1 || roll == 2) AddGems(builder, middle + RandomOffset(builder, 0.5f), 0.55f, paleCrystal, 0.1f);
  AddSnow(builder, middle);  // always
  if (roll > 4) AddRubble(builder, middle);
}

}  // namespace

const Dressing::ThemePieces Dressing::ThemePieces::iceCave = {.path = AddStream,
                                                              .crossing = AddPond,
                                                              .end = AddPond,
                                                              .patch = AddFrozenPuddle,
                                                              .wallLitter = AddSnowAtWall,
                                                              .wallSupplies = AddIceSupplies,
                                                              .topLitter = AddIceLitter,
                                                              .topLitterBesideFire = AddSnow};

}  // namespace world
