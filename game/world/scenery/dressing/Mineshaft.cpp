#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Mineshaft: rails run through the mine, and everything beside them is still where somebody last needed it.
//
// The end of this file lists the pieces that rooms are decorated with, and the function that builds each.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char *steel = "#7C889C", *iron = "#4A5370", *wood = "#6B4B38", *gold = "#B98A34", *ore = "#FFC93C";

// The track, which leads from door to door

constexpr float halfGauge = 0.46f;  // from the middle of the track to each rail

// A piece of wood across the track, which carries the rails.
void AddSleeper(PieceBuilder& builder, float z) {
  const float yaw = builder.random.Range(-5, 5);
  const Colour colour = RandomShade(builder, "#5F4637", 0.85f, 1.1f);
  const float x = builder.random.Range(-0.06f, 0.06f), length = builder.random.Range(1.3f, 1.55f);
  AddBar(builder, {length, 0.1f, 0.23f}, {x, onSlabs - 0.05f, z}, colour, yaw);
}

void AddRail(PieceBuilder& builder, float x, float from, float to) {
  builder.AddObject(Solid::Box({0.09f, 0.1f, to - from}, 0), {x, onSlabs + 0.02f, (from + to) / 2},
                    RandomShade(builder, steel, 0.88f, 1.06f));
}

void AddRails(PieceBuilder& builder, float from) {
  constexpr float distance = 0.5f;
  for (float z = PieceBuilder::half - distance / 2; z > from; z -= distance) {
    if (builder.random.Next(9) > 0) AddSleeper(builder, z);  // the missing ones were needed elsewhere
  }
  for (float x : {-halfGauge, halfGauge}) AddRail(builder, x, from, PieceBuilder::half);
}

// Where tracks meet: a disc in a stone rim, with a piece of track on it.
void AddTurntable(PieceBuilder& builder) {
  AddDisc(builder, Dressing::crossingReach + 0.1f, 12, onSlabs - 0.005f, builder.colours.trim * 0.8f);
  AddDisc(builder, Dressing::crossingReach - 0.04f, 12, onSlabs, Colour::FromHex("#39415A") * 0.85f);
  for (float x : {-halfGauge, halfGauge}) AddRail(builder, x, -0.84f, 0.84f);
  AddDisc(builder, 0.2f, 6, onSlabs + 0.01f, Colour::FromHex(gold));
}

// `position` is the middle of its lower side.
void AddBeam(PieceBuilder& builder, Vector3 size, Vector3 position, float yaw) {
  // Beams that overlap would flicker if they were level. So their heights differ a little.
  const float lift = 0.002f * static_cast<float>(builder.solids.size() % 8);
  builder.AddObject(Solid::Box(size, 0), position + engine::up * (size.y / 2 + lift), Rotation::Euler(0, yaw, 0),
                    RandomShade(builder, wood, 0.8f, 1.1f));
}

// The end of a track: a beam across the rails.
void AddBuffer(PieceBuilder& builder) {
  AddBeam(builder, {1.6f, 0.12f, 0.24f}, {0, onSlabs - 0.02f, -0.08f}, 0);
}

// Things that are found beside the track

// Somebody fell into this hole. Somebody else had planks.
void AddPlanks(PieceBuilder& builder) {
  AddPuddle(builder, 0.75f, builder.colours.gap);
  for (float x : {-0.62f, -0.3f, 0.02f, 0.34f, 0.66f}) {
    if (builder.random.Next(6) == 0) continue;  // this one is missing
    const float yaw = builder.random.Range(-4, 4), z = builder.random.Range(-0.1f, 0.1f);
    AddBeam(builder, {0.29f, 0.05f, builder.random.Range(1.5f, 1.9f)}, {x, onSlabs, z}, yaw);
  }
}

// Plain rock, with the occasional piece that made the digging worthwhile.
Colour RockColour(PieceBuilder& builder) {
  return builder.random.Next(24) == 0 ? Colour::FromHex(gold) : builder.WallColour();
}

// It fell off a cart.
void AddGravel(PieceBuilder& builder) {
  for (int i = builder.random.Next(9, 16); i > 0; --i) {
    const float size = builder.random.Range(0.06f, 0.27f);
    const Colour colour = RockColour(builder);
    AddStone(builder, {size, size * 0.8f, size}, RandomOffset(builder, 0.85f) + engine::up * onSlabs, colour);
  }
}

// The remains of an old track.
void AddOldRails(PieceBuilder& builder) {
  for (float z : {-1.0f, -0.5f, 0.0f, 0.5f, 1.0f}) {
    if (builder.random.Next(4) > 0) AddSleeper(builder, z);
  }
  AddRail(builder, -halfGauge, -1.2f, builder.random.Range(-0.2f, 0.8f));
  AddRail(builder, halfGauge, builder.random.Range(-0.9f, 0.1f), 1.2f);
}

void AddPatch(PieceBuilder& builder) {
  switch (builder.random.Next(5)) {
    case 0:
    case 1:
      return AddGravel(builder);
    case 2:
      return AddOldRails(builder);
    default:
      AddPlanks(builder);
  }
}

// Things that are found along walls, and on top of them

void AddLantern(PieceBuilder& builder, Vector3 position) {
  builder.AddObject(Solid::Cylinder(0.15f, 0.13f, 0.08f, 6), position + engine::up * 0.04f, Colour::FromHex(iron));
  builder.AddObject(Solid::Gem({0.11f, 0.15f, 0.11f}, 6, 0), position + engine::up * 0.2f, Colour::FromHex("#FFC65A"),
                    2.2f);
  builder.AddObject(Solid::Cylinder(0.15f, 0.03f, 0.12f, 6), position + engine::up * 0.38f, Colour::FromHex(iron));
}

// A heap of rock that wasn't worth carting away. The pieces follow a spiral: from the largest one in the middle to the
// smallest ones at the edge. `reach` is how far the heap extends along x and z.
void AddSpoil(PieceBuilder& builder, Vector3 middle, Vector2 reach, float largest) {
  constexpr int pieces = 7;
  constexpr float goldenAngle = 137.5f;  // from one piece to the next; spreads them evenly
  for (int i = 0; i < pieces; ++i) {
    const float out = static_cast<float>(i) / pieces;  // 0 in the middle, 1 at the edge
    const float size = largest * (1 - 0.7f * out);
    const Vector3 offset = Rotation::Euler(0, goldenAngle * static_cast<float>(i), 0) * engine::forward * out;
    AddStone(builder, {size, size * 0.8f, size * 1.1f},
             middle + Vector3{offset.x * reach.x, size * 0.2f, offset.z * reach.y}, RockColour(builder));
  }
}

// A coil of rope: three rings, one on top of the other.
void AddRope(PieceBuilder& builder, Vector3 position) {
  for (const auto [radius, height] : {Vector2{0.3f, 0.07f}, {0.18f, 0.07f}, {0.25f, 0.18f}})
    builder.AddObject(Solid::Ring(radius, 0.07f, 8, 4), position + engine::up * height, Rotation::Euler(90, 0, 0),
                      RandomShade(builder, "#7F6647", 0.85f, 1));
}

// A cart wheel that leans against the wall.
void AddWheel(PieceBuilder& builder, Vector3 position) {
  const Rotation leaning = Rotation::Euler(16, 0, 0);
  builder.AddObject(Solid::Ring(0.34f, 0.06f, 9, 4), position, leaning, Colour::FromHex("#5A6480"));
  for (float turn : {20.0f, 110.0f})
    builder.AddObject(Solid::Box({0.62f, 0.09f, 0.05f}, 0), position, leaning * Rotation::Euler(0, 0, turn),
                      Colour::FromHex(wood));
}

void AddMineSupplies(PieceBuilder& builder) {
  switch (builder.random.Next(5)) {
    case 0:  // beams that nobody has put up yet
      for (const Vector3 position : {Vector3{0, 0, -0.38f}, {0, 0, -0.68f}, {0, 0.22f, -0.53f}}) {
        const float yaw = builder.random.Range(-2, 2);
        const float length = builder.random.Range(1.25f, 1.5f);
        AddBeam(builder, {length, 0.22f, 0.27f}, position, yaw);
      }
      return AddLantern(builder, {0.2f, 0.44f, -0.53f});
    case 1:  // today's haul
      for (const Vector3 position : {Vector3{-0.35f, 0.1f, -0.5f}, {0.1f, 0.14f, -0.45f}, {0.5f, 0.08f, -0.5f}}) {
        const float size = builder.random.Range(0.24f, 0.36f);
        AddStone(builder, {size, size * 0.85f, size}, position, builder.WallColour());
      }
      AddGems(builder, {0.05f, 0.24f, -0.5f}, 0.26f, ore, 0.3f);
      return AddLantern(builder, {-0.72f, 0, -0.6f});
    case 2:
      AddRope(builder, {-0.42f, 0, -0.5f});
      return AddWheel(builder, {0.42f, 0.38f, -0.36f});
    default:
      AddSpoil(builder, {0, 0, -0.32f}, {0.65f, 0.42f}, 0.33f);
  }
}

// A stack of beams: three on the ground, and two on top of them.
void AddTimber(PieceBuilder& builder, Vector3 middle) {
  constexpr Vector3 positions[] = {{-0.36f, 0, 0}, {0, 0, 0}, {0.36f, 0, 0}, {-0.18f, 0.26f, 0}, {0.18f, 0.26f, 0}};
  const float yaw = builder.random.Range(0, 180);
  const Rotation rotation = Rotation::Euler(0, yaw, 0);
  for (const Vector3 position : positions) {
    const float beamYaw = yaw + builder.random.Range(-4, 4);
    const float length = builder.random.Range(1.7f, 2.3f);
    AddBeam(builder, {0.3f, 0.26f, length}, middle + rotation * position, beamYaw);
  }
}

// A cart that tipped over with its load, and has sunk into the ground since.
void AddCart(PieceBuilder& builder, Vector3 middle) {
  const Rotation rotation = Rotation::Euler(0, builder.random.Range(0, 360), 0) * Rotation::Euler(0, 0, 68);
  const auto add = [&](const Solid& solid, Vector3 position, const char* colour, Rotation partRotation = {}) {
    builder.AddObject(solid, middle + engine::up * 0.2f + rotation * position, rotation * partRotation,
                      Colour::FromHex(colour));
  };
  add(Solid::Box({0.64f, 0.5f, 1}, 0, {1.25f, 1.15f}), {}, wood);
  add(Solid::Box({0.84f, 0.07f, 1.18f}, 0), {0, 0.25f, 0}, iron);        // the rim
  add(Solid::Box({0.68f, 0.02f, 1.02f}, 0), {0, 0.285f, 0}, "#2B2430");  // the dark inside
  // Two wheels. The others are in the ground.
  for (float z : {-0.3f, 0.3f})
    add(Solid::Cylinder(0.16f, 0.16f, 0.07f, 8), {0.3f, -0.24f, z}, iron, Rotation::Euler(0, 0, 90));

  // Its load has rolled out.
  const Vector3 mouth = rotation * Vector3{0, 0.75f, 0};
  for (int i = 0; i < 4; ++i) {
    const float radius = builder.random.Range(0.1f, 0.2f);
    const Colour colour = i % 2 == 0 ? Colour::FromHex(gold) : builder.WallColour();
    AddStone(builder, {radius, radius, radius}, middle + Vector3{mouth.x, 0.08f, mouth.z} + RandomOffset(builder, 0.4f),
             colour);
  }
}

void AddMineLitter(PieceBuilder& builder, Vector3 middle) {
  switch (builder.random.Next(12)) {
    case 0:
      return AddCart(builder, middle);
    case 1:
    case 2:
      return AddTimber(builder, middle);
    case 3:
    case 4:
      AddGems(builder, middle + RandomOffset(builder, 0.7f), 0.4f, ore, 0.3f);
      return AddRubble(builder, middle);
    case 5:
      AddLantern(builder, middle + RandomOffset(builder, 0.5f));
      return AddRubble(builder, middle);
    case 6:
    case 7:
      return AddRubble(builder, middle);
    default:
      AddSpoil(builder, middle + RandomOffset(builder, 0.3f), {1.1f, 1.1f}, 0.5f);
  }
}

}  // namespace

const Dressing::ThemePieces Dressing::ThemePieces::mineshaft = {.path = AddRails,
                                                                .crossing = AddTurntable,
                                                                .end = AddBuffer,
                                                                .patch = AddPatch,
                                                                .wallLitter = AddPebbles,
                                                                .wallSupplies = AddMineSupplies,
                                                                .topLitter = AddMineLitter,
                                                                .topLitterBesideFire = AddRubble};

}  // namespace world
