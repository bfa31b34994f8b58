#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Ice caves: a stream runs through the ice, or did until it froze.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char *ice = "#6F9CCB", *crystal = "#46E0FF", *paleCrystal = "#9CC8EE", *snow = "#7D9DC4";
constexpr float halfStreamWidth = 0.62f;

void AddCrack(PieceBuilder& builder, Vector2 from, Vector2 to) {
  const Vector2 offset = to - from, halfWidth = engine::Normalized(Vector2(offset.y, -offset.x)) * 0.022f;
  // Cut off the point: where it is thinner than a pixel, it would twinkle.
  const Vector2 halfEnd = halfWidth * 0.5f;
  builder.AddSheet({from - halfWidth, to - halfEnd, to + halfEnd, from + halfWidth}, onSlabs + 0.01f,
                   Colour::FromHex("#C4DDF4"), 0.08f);
}

void AddStream(PieceBuilder& builder, float from) {
  float left = -halfStreamWidth, right = halfStreamWidth;
  for (float z = from; z < PieceBuilder::Half - 0.01f;) {
    const float end = EndOfSection(z);
    const float nextLeft = end == PieceBuilder::Half ? -halfStreamWidth : builder.random.Range(-0.95f, -0.45f),
                nextRight = end == PieceBuilder::Half ? halfStreamWidth : builder.random.Range(0.45f, 0.95f);
    builder.AddSheet({{left, z}, {nextLeft, end}, {nextRight, end}}, onSlabs, RandomShade(builder, ice, 0.8f, 1));
    builder.AddSheet({{left, z}, {nextRight, end}, {right, z}}, onSlabs, RandomShade(builder, ice, 0.8f, 1));
    if (builder.random.Next(2) == 0) {
      const Vector2 crackEnd{builder.random.Range(-0.4f, 0.4f), end};
      AddCrack(builder, {builder.random.Range(-0.4f, 0.4f), z + 0.1f}, crackEnd);
    }
    left = nextLeft;
    right = nextRight;
    z = end;
  }
}

// The cracks spread from the spot where somebody stepped on the ice.
void AddFrozenWater(PieceBuilder& builder, float radius, int cracks) {
  AddPuddle(builder, radius, Colour::FromHex(ice));
  for (int i = 0; i < cracks; ++i) {
    const float turn = 360 * (static_cast<float>(i) + builder.random.Range(0, 0.6f)) / static_cast<float>(cracks);
    const Vector3 end = Rotation::Euler(0, turn, 0) * engine::forward * (radius * builder.random.Range(0.45f, 0.75f));
    AddCrack(builder, {}, {end.x, end.z});
  }
}

void AddPond(PieceBuilder& builder) {
  AddFrozenWater(builder, Dressing::CrossingReach + 0.5f, 5);
}

void AddFrozenPuddle(PieceBuilder& builder) {
  AddFrozenWater(builder, 0.9f, 3);
}

// Along walls

void AddSnowAtWall(PieceBuilder& builder) {
  for (int i = builder.random.Next(1, 4); i > 0; --i) {
    const float size = builder.random.Range(0.07f, 0.19f);
    AddStone(builder, {size * 3.6f, size, size * 1.5f},
             {builder.random.Range(-0.7f, 0.7f), 0, builder.random.Range(-0.55f, -0.25f)}, Colour::FromHex(snow));
  }
}

void AddIceSupplies(PieceBuilder& builder) {
  const int roll = builder.random.Next(3);
  if (roll == 0) return AddGems(builder, {0, 0, -0.34f}, 0.4f, crystal, 0.8f);
  if (roll == 1) return AddGems(builder, {0, 0, -0.34f}, 0.46f, paleCrystal, 0.1f);
  // Blocks of ice that used to be stacked.
  builder.AddObject(Solid::Box({0.6f, 0.5f, 0.5f}, 0.05f), {-0.35f, 0.24f, -0.44f},
                    Rotation::Euler(0, builder.random.Range(-15, 15), 0), Colour::FromHex("#8DB8E0"), 0.05f);
  builder.AddObject(Solid::Box({0.42f, 0.36f, 0.4f}, 0.05f), {0.3f, 0.17f, -0.48f},
                    Rotation::Euler(0, builder.random.Range(-40, 40), 0), Colour::FromHex("#A9CCEC"), 0.05f);
  AddStone(builder, {0.32f, 0.09f, 0.26f}, {-0.35f, 0.5f, -0.44f}, Colour::FromHex("#C4D8EE"));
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
  AddSnow(builder, middle);
  if (roll > 4) AddRubble(builder, middle);
}

}  // namespace

const Dressing::ThemePieces Dressing::ThemePieces::iceCave = {.path = AddStream,
                                                              .crossing = AddPond,
                                                              .end = AddPond,
                                                              .patch = AddFrozenPuddle,
                                                              .wallLitter = AddSnowAtWall,
                                                              .wallSupplies = AddIceSupplies,
                                                              .litter = AddIceLitter,
                                                              .besideFire = AddSnow};

}  // namespace world
