#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Ember Delve: the kobolds have dug down to the fire. It shines through every crack, and they use it for everything.
//
// The end of this file lists the pieces that rooms are decorated with, and the function that builds each.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char *soot = "#1D1517", *ember = "#DE4C0E", *heat = "#FF9E2E", *coal = "#35292B",
                     *blackIron = "#3E3A44";
constexpr float emberGlow = 0.4f, heatGlow = 0.7f;

// The fissure, which leads from door to door

// One end of a section of the fissure.
struct FissureEnd {
  float x, z;       // of its middle
  float halfWidth;  // of the gap that the fire shines through
};

// Three layers: soot along both sides of the gap, the fire in it, and a hotter streak in the middle.
void AddFissureSection(PieceBuilder& builder, const FissureEnd& begin, const FissureEnd& end) {
  const auto add = [&](float shareOfGap, float margin, float height, Colour colour, float glow) {
    const float beginWidth = begin.halfWidth * shareOfGap + margin, endWidth = end.halfWidth * shareOfGap + margin;
    builder.AddSheet({{begin.x - beginWidth, begin.z},
                      {end.x - endWidth, end.z},
                      {end.x + endWidth, end.z},
                      {begin.x + beginWidth, begin.z}},
                     height, colour, glow);
  };
  add(1, 0.17f, onSlabs, RandomShade(builder, soot, 0.9f, 1.3f), 0);
  add(1, 0, onSlabs + layer, RandomShade(builder, ember, 0.8f, 1), emberGlow);
  add(0.42f, 0, onSlabs + 2 * layer, RandomShade(builder, heat, 0.85f, 1), heatGlow);
}

constexpr float halfWidthAtEdge = 0.15f;

// It winds a little, but always crosses the edge of the cell at the same place, so that it continues in the next one.
void AddFissure(PieceBuilder& builder, float from) {
  FissureEnd begin{0, from, halfWidthAtEdge};
  while (begin.z < PieceBuilder::half - 0.01f) {
    FissureEnd end{0, EndOfSection(begin.z), halfWidthAtEdge};
    if (end.z < PieceBuilder::half) {
      end.x = builder.random.Range(-0.26f, 0.26f);
      end.halfWidth = builder.random.Range(0.07f, 0.22f);
    }
    AddFissureSection(builder, begin, end);
    begin = end;
  }
}

void AddFissureTip(PieceBuilder& builder) {
  AddFissureSection(builder, {0.1f, -0.6f, 0.01f}, {0, 0, halfWidthAtEdge});
}

// Where fissures meet, the kobolds have put a grate over the fire. Nobody likes to lose a dinner.
void AddFirePit(PieceBuilder& builder) {
  AddDisc(builder, Dressing::crossingReach + 0.16f, 8, onSlabs + 3 * layer, builder.colours.trim * 0.6f);
  AddDisc(builder, Dressing::crossingReach - 0.08f, 8, onSlabs + 4 * layer, Colour::FromHex(ember) * 0.85f, 0.5f);
  AddDisc(builder, Dressing::crossingReach * 0.5f, 6, onSlabs + 5 * layer, Colour::FromHex(heat) * 0.9f, 0.8f);
  AddGrate(builder, onSlabs + 0.05f, Colour::FromHex(blackIron));
}

// Things that are found beside the fissure

// Thin cracks that spread from a point. Halfway, each has a bend. From there on, it tapers off.
void AddCracks(PieceBuilder& builder) {
  AddPuddle(builder, 0.55f, Colour::FromHex(soot));
  const int cracks = builder.random.Next(4, 7);
  for (int i = 0; i < cracks; ++i) {
    const float turn = 360 * (static_cast<float>(i) + builder.random.Range(0, 0.6f)) / static_cast<float>(cracks);
    const float length = builder.random.Range(0.55f, 1.2f), bend = builder.random.Range(-0.2f, 0.2f);
    const auto at = [&](float x, float z) { return Rotated({x, z}, turn); };
    builder.AddSheet({at(-0.06f, 0), at(bend - 0.04f, length * 0.55f), at(bend + 0.04f, length * 0.55f), at(0.06f, 0)},
                     onSlabs + 2 * layer, RandomShade(builder, ember, 0.85f, 1), emberGlow);
    builder.AddSheet({at(bend - 0.04f, length * 0.55f), at(bend * 0.4f, length), at(bend + 0.04f, length * 0.55f)},
                     onSlabs + 2 * layer, RandomShade(builder, ember, 0.7f, 0.85f), emberGlow);
  }
  AddDisc(builder, 0.12f, 5, onSlabs + 3 * layer, Colour::FromHex(heat), heatGlow);
}

// Every fifth piece is still burning.
void AddCoal(PieceBuilder& builder, Vector3 middle, Vector2 reach, int pieces, float largest) {
  for (int i = 0; i < pieces; ++i) {
    const float size = largest * builder.random.Range(0.35f, 1);
    const float x = builder.random.Range(-reach.x, reach.x), z = builder.random.Range(-reach.y, reach.y);
    const Rotation rotation = Rotation::Euler(0, builder.random.Range(0, 360), 0);
    const bool isBurning = i % 5 == 4;
    const Colour colour = isBurning ? Colour::FromHex(ember) : RandomShade(builder, coal, 0.8f, 1.3f);
    builder.AddObject(Solid::Ball({size, size * 0.8f, size}, false), middle + Vector3{x, size * 0.3f, z}, rotation,
                      colour, isBurning ? emberGlow : 0);
  }
}

void AddDelvePatch(PieceBuilder& builder) {
  if (builder.random.Next(3) > 0)
    AddCracks(builder);
  else
    AddCoal(builder, {0, onSlabs, 0}, {0.8f, 0.8f}, 14, 0.2f);
}

// Things that are found along walls, and on top of them

void AddCinders(PieceBuilder& builder) {
  AddCoal(builder, {0, 0, -0.5f}, {0.7f, 0.15f}, builder.random.Next(2, 6), 0.17f);
}

// Round and full of powder. The fuse is already lit, which is how kobolds store them.
void AddBomb(PieceBuilder& builder, Vector3 position, float radius) {
  builder.AddObject(Solid::Ball({radius, radius, radius}, false), position + engine::up * radius,
                    Colour::FromHex("#2A2732"));
  builder.AddObject(Solid::Cylinder(0.05f, 0.05f, 0.12f, 5), position + engine::up * (2 * radius + 0.03f),
                    Colour::FromHex("#B98A34"));
  builder.AddObject(Solid::Gem({0.06f, 0.1f, 0.06f}, 4, 0), position + engine::up * (2 * radius + 0.15f),
                    Colour::FromHex(heat), 2);
}

// An anvil with a piece of hot iron on it.
void AddAnvil(PieceBuilder& builder) {
  const Colour iron = Colour::FromHex("#565260");
  builder.AddObject(Solid::Cylinder(0.3f, 0.26f, 0.3f, 7), {-0.1f, 0.15f, -0.5f}, Colour::FromHex("#5C4034"));
  builder.AddObject(Solid::Box({0.36f, 0.16f, 0.2f}, 0.02f), {-0.1f, 0.38f, -0.5f}, iron * 0.8f);
  builder.AddObject(Solid::Box({0.72f, 0.16f, 0.32f}, 0.03f), {-0.05f, 0.52f, -0.5f}, iron);
  builder.AddObject(Solid::Box({0.4f, 0.07f, 0.09f}, 0), {-0.05f, 0.63f, -0.5f}, Rotation::Euler(0, 14, 0),
                    Colour::FromHex(heat), heatGlow);
  AddCoal(builder, {0.62f, 0, -0.5f}, {0.14f, 0.12f}, 5, 0.16f);
}

void AddDelveSupplies(PieceBuilder& builder) {
  switch (builder.random.Next(4)) {
    case 0:
      AddBomb(builder, {-0.34f, 0, -0.5f}, 0.2f);
      AddBomb(builder, {0.1f, 0, -0.54f}, 0.23f);
      return AddBomb(builder, {0.5f, 0, -0.46f}, 0.17f);
    case 1:
      return AddAnvil(builder);
    default:
      AddCoal(builder, {0, 0, -0.45f}, {0.5f, 0.2f}, 10, 0.28f);
      AddCoal(builder, {0, 0.2f, -0.5f}, {0.25f, 0.08f}, 5, 0.2f);
  }
}

// Six-sided columns, which is how this rock cools down.
void AddColumns(PieceBuilder& builder, Vector3 middle) {
  constexpr float radius = 0.3f, distance = 0.53f;
  const Rotation rotation = Rotation::Euler(0, builder.random.Range(0, 60), 0);
  for (int i = 0; i < 7; ++i) {
    const bool isInMiddle = i == 0;
    const float height = isInMiddle ? builder.random.Range(0.5f, 0.8f) : builder.random.Range(0.1f, 0.5f);
    const Vector3 offset =
        isInMiddle ? Vector3{}
                   : rotation * Rotation::Euler(0, 60 * static_cast<float>(i), 0) * engine::forward * distance;
    builder.AddObject(Solid::Cylinder(radius, radius * 0.95f, height, 6), middle + offset + engine::up * (height / 2),
                      rotation, builder.WallColour());
  }
}

void AddDelveLitter(PieceBuilder& builder, Vector3 middle) {
  switch (builder.random.Next(8)) {
    case 0:
    case 1:
    case 2:
      return AddColumns(builder, middle + RandomOffset(builder, 0.4f));
    case 3:
      AddGems(builder, middle + RandomOffset(builder, 0.5f), 0.5f, ember, emberGlow);
      return AddRubble(builder, middle);
    case 4:
    case 5:
      return AddCoal(builder, middle, {0.9f, 0.9f}, 11, 0.34f);
    default:
      AddRubble(builder, middle);
  }
}

}  // namespace

const Dressing::ThemePieces Dressing::ThemePieces::emberDelve = {.path = AddFissure,
                                                                 .crossing = AddFirePit,
                                                                 .end = AddFissureTip,
                                                                 .patch = AddDelvePatch,
                                                                 .wallLitter = AddCinders,
                                                                 .wallSupplies = AddDelveSupplies,
                                                                 .topLitter = AddDelveLitter,
                                                                 .topLitterBesideFire = AddRubble};

}  // namespace world
