#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Sewers: a gutter runs through them, and whatever it washes up takes root.
//
// The end of this file lists the pieces that rooms are decorated with, and the function that builds each.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char *edgeStone = "#5E8079", *water = "#3F6846", *foam = "#6C9A68", *grate = "#39415A",
                     *moss = "#456240";
constexpr float waterGlow = 0.05f;

// The gutter, which leads from door to door

constexpr float halfGutterWidth = 0.42f;
// Flat things are layers at slightly different heights. In the same plane, they would flicker.
constexpr float waterHeight = onSlabs - 0.015f, foamHeight = onSlabs - 0.012f, shadowHeight = onSlabs - 0.01f;

// Two sheets of water in different shades. They meet along a slanted line, which makes the water look as if it flowed.
void AddWater(PieceBuilder& builder, float begin, float end) {
  const float slant = builder.random.Range(-0.3f, 0.3f);
  const Vector2 lineBegin{-slant, begin}, lineEnd{slant, end};
  const Colour left = RandomShade(builder, water, 0.84f, 1.14f);
  builder.AddSheet({{-halfGutterWidth, begin}, {-halfGutterWidth, end}, lineEnd, lineBegin}, waterHeight, left,
                   waterGlow);
  const Colour right = RandomShade(builder, water, 0.84f, 1.14f);
  builder.AddSheet({lineBegin, lineEnd, {halfGutterWidth, end}, {halfGutterWidth, begin}}, waterHeight, right,
                   waterGlow * 1.6f);
}

// A triangle of foam where the water hits an edge stone. Its tip is further down the gutter, near the middle.
void AddFoam(PieceBuilder& builder, float sectionBegin) {
  const float side = builder.random.Next(2) == 0 ? -1 : 1;
  const float tipX = side * builder.random.Range(-0.1f, 0.15f);
  const float begin = sectionBegin + builder.random.Range(0.1f, 0.3f);
  const float tipZ = begin + builder.random.Range(0.2f, 0.4f);
  const float edgeX = side * halfGutterWidth;
  builder.AddSheet({{edgeX, begin}, {tipX, tipZ}, {edgeX, begin + 0.12f}}, foamHeight, Colour::FromHex(foam),
                   waterGlow);
}

// An edge stone, and its shadow on the water. `side` is -1 on the left and 1 on the right.
void AddEdgeStone(PieceBuilder& builder, float side, float begin, float end) {
  const float edgeX = side * halfGutterWidth, shadowX = side * (halfGutterWidth - 0.08f);
  builder.AddSheet({{shadowX, begin}, {shadowX, end}, {edgeX, end}, {edgeX, begin}}, shadowHeight,
                   Colour::FromHex("#1E3028"));

  const float width = builder.random.Range(0.2f, 0.26f);
  const float yaw = builder.random.Range(-2, 2);
  const Colour colour = RandomShade(builder, edgeStone, 0.85f, 1.05f);
  const float height = builder.random.Range(-0.025f, 0);
  const Vector3 size{width, 0.12f, end - begin - 0.03f};
  const Vector3 centre{side * (halfGutterWidth + width / 2), height, (begin + end) / 2};
  AddBar(builder, size, centre, colour, yaw);
}

void AddGutter(PieceBuilder& builder, float from) {
  for (float begin = from; begin < PieceBuilder::half - 0.01f;) {
    const float end = EndOfSection(begin);
    AddWater(builder, begin, end);
    if (builder.random.Next(2) == 0) AddFoam(builder, begin);
    for (const float side : {-1.0f, 1.0f}) AddEdgeStone(builder, side, begin, end);
    begin = end;
  }
}

// A round basin with a grate, where gutters meet or end.
void AddBasin(PieceBuilder& builder) {
  constexpr float rimHeight = onSlabs + 0.03f;  // just above the edge stones
  AddDisc(builder, Dressing::crossingReach + 0.16f, 8, rimHeight, Colour::FromHex(edgeStone) * 0.95f);
  AddDisc(builder, Dressing::crossingReach - 0.08f, 8, rimHeight + 0.005f, Colour::FromHex(water) * 0.8f, waterGlow);
  AddGrate(builder, rimHeight + 0.01f, Colour::FromHex(grate) * 1.1f);
}

// A puddle with two glints, and a stone covered in moss.
void AddWetPatch(PieceBuilder& builder) {
  AddPuddle(builder, 1, Colour::FromHex("#426B4A"), 0.03f);
  for (const auto& [x, z] : {Vector2(0.1f, 0.25f), Vector2(-0.25f, -0.05f)}) {
    builder.AddSheet({{x - 0.3f, z}, {x, z + 0.035f}, {x + 0.34f, z + 0.01f}, {x, z - 0.02f}}, onSlabs + 0.01f,
                     Colour::FromHex("#8DB887"), 0.05f);
  }
  AddStone(builder, {0.26f, 0.07f, 0.18f}, {-0.8f, onSlabs, 0.4f}, Colour::FromHex(moss));
}

// Things that are found along walls, and on top of them

struct Pipe {
  float radius, length;
  float yaw;
};

// A pipe on the ground, with a ring at each end and in the middle. You can look into one end.
void AddPipe(PieceBuilder& builder, Vector3 middle, const Pipe& pipe) {
  const Rotation rotation = Rotation::Euler(0, pipe.yaw, 0) * Rotation::Euler(90, 0, 0);
  const auto add = [&](float radius, float length, float along, const char* colour) {
    const Vector3 position = middle + rotation * engine::up * along + engine::up * (pipe.radius * 0.8f);
    builder.AddObject(Solid::Cylinder(radius, radius, length, 8), position, rotation, Colour::FromHex(colour));
  };
  add(pipe.radius, pipe.length, 0, "#4B6468");
  for (const float along : {-0.47f, 0.0f, 0.47f}) add(pipe.radius * 1.24f, 0.14f, along * pipe.length, "#5F7479");
  add(pipe.radius * 0.8f, 0.02f, pipe.length * 0.52f, "#12201F");  // the dark inside
}

void AddMoss(PieceBuilder& builder, Vector3 middle) {
  for (int i = builder.random.Next(1, 4); i > 0; --i) {
    const Vector3 radii{builder.random.Range(0.3f, 0.7f), 0.16f, builder.random.Range(0.3f, 0.5f)};
    AddStone(builder, radii, middle + RandomOffset(builder, 0.8f), Colour::FromHex(i == 1 ? "#4C6B42" : "#5B7D48"));
  }
}

void AddMossAtWall(PieceBuilder& builder) {
  for (int i = builder.random.Next(1, 4); i > 0; --i) {
    const float size = builder.random.Range(0.07f, 0.19f);
    const Vector3 position{builder.random.Range(-0.7f, 0.7f), 0, builder.random.Range(-0.65f, -0.35f)};
    AddStone(builder, {size * 2.2f, size * 0.7f, size * 1.4f}, position, Colour::FromHex(moss));
  }
}

void AddLeakingPipe(PieceBuilder& builder) {
  AddPipe(builder, {-0.1f, 0, -0.5f}, {.radius = 0.2f, .length = 1.5f, .yaw = 90});
  const std::vector<Vector2> slime{{0.62f, -0.72f}, {0.6f, -0.34f}, {1, -0.3f}, {1.16f, -0.6f}, {0.9f, -0.85f}};
  builder.AddSheet(slime, onSlabs, Colour::FromHex("#5FB04A"), 0.3f);
}

void AddLargeMushroom(PieceBuilder& builder, Vector3 foot, float size) {
  const Solid stem = Solid::Cylinder(size * 0.3f, size * 0.24f, size * 2, 6);
  const Solid cap = Solid::Cylinder(size * 1.25f, size * 0.4f, size, 7);
  builder.AddObject(stem, foot + engine::up * size, Colour::FromHex("#C9D8B0"));
  builder.AddObject(cap, foot + engine::up * (size * 2.3f), Colour::FromHex("#7BE05C"), 0.3f);
}

void AddSewerSupplies(PieceBuilder& builder) {
  if (builder.random.Next(2) == 0) return AddLeakingPipe(builder);
  AddMoss(builder, {0, 0, -0.3f});
  AddLargeMushroom(builder, {-0.4f, 0, -0.42f}, 0.3f);
  AddLargeMushroom(builder, {0.12f, 0, -0.66f}, 0.14f);
  AddLargeMushroom(builder, {0.4f, 0, -0.42f}, 0.22f);
}

void AddSmallMushrooms(PieceBuilder& builder, Vector3 middle) {
  for (int i = 0; i < 4; ++i) {
    const float size = builder.random.Range(0.1f, 0.24f);
    const Vector3 position = middle + RandomOffset(builder, 0.6f) + engine::up * size;
    builder.AddObject(Solid::Cylinder(size * 1.2f, size * 0.3f, size * 0.8f, 7), position, Colour::FromHex("#8CFF6A"),
                      0.25f);
  }
}

// Roots that spread from one spot. Each consists of three pieces, every one thinner and deeper in the ground than the
// one before.
void AddRoots(PieceBuilder& builder, Vector3 middle) {
  for (int root = builder.random.Next(2, 5); root > 0; --root) {
    float yaw = builder.random.Range(0, 360), thickness = 0.17f;
    Vector3 position = middle;
    for (int piece = 0; piece < 3; ++piece) {
      constexpr float length = 0.45f, sinking = 8;  // in degrees
      const Rotation rotation = Rotation::Euler(90 + sinking, yaw, 0);
      const Vector3 offset = rotation * engine::up * length;
      builder.AddObject(Solid::Cylinder(thickness, thickness * 0.65f, length * 1.15f, 5), position + offset / 2,
                        rotation, Colour::FromHex("#57503A"));
      position += offset;
      yaw += builder.random.Range(-45, 45);
      thickness *= 0.65f;
    }
  }
}

void AddSewerLitter(PieceBuilder& builder, Vector3 middle) {
  switch (builder.random.Next(8)) {
    case 0:
      AddPipe(builder, middle, {.radius = 0.34f, .length = 2, .yaw = builder.random.Range(0, 360)});
      break;
    case 1:
    case 2:
      AddSmallMushrooms(builder, middle + RandomOffset(builder, 0.6f));
      AddMoss(builder, middle);
      break;
    case 3:
    case 4:
    case 5:
      AddMoss(builder, middle);
      break;
    default:
      AddRoots(builder, middle);
      AddRubble(builder, middle);
  }
}

}  // namespace

const Dressing::ThemePieces Dressing::ThemePieces::sewers = {.path = AddGutter,
                                                             .crossing = AddBasin,
                                                             .end = AddBasin,
                                                             .patch = AddWetPatch,
                                                             .wallLitter = AddMossAtWall,
                                                             .wallSupplies = AddSewerSupplies,
                                                             .topLitter = AddSewerLitter,
                                                             .topLitterBesideFire = AddMoss};

}  // namespace world
