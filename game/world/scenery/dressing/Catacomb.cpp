#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Catacombs: a worn carpet leads past the graves, some of which still get visitors.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

constexpr const char *carpet = "#4B4070", *border = "#A8946A", *brass = "#A98A55", *bone = "#C4B594";
constexpr float halfCarpetWidth = 0.82f, borderWidth = 0.1f;

// A flat rectangle between two corners.
void AddSheet(PieceBuilder& builder, float left, float back, float right, float front, float height, Colour colour) {
  builder.AddSheet({{left, back}, {left, front}, {right, front}, {right, back}}, height, colour);
}

void AddCarpet(PieceBuilder& builder, float from) {
  for (float z = from; z < PieceBuilder::Half - 0.01f;) {
    const float end = EndOfSection(z);
    AddSheet(builder, -halfCarpetWidth, z, halfCarpetWidth, end, onSlabs, RandomShade(builder, carpet, 0.9f, 1.1f));
    for (float side : {-1.0f, 1.0f}) {
      if (builder.random.Next(6) == 0) continue;  // worn away
      AddSheet(builder, side * (halfCarpetWidth - 2 * borderWidth), z, side * (halfCarpetWidth - borderWidth), end,
               onSlabs + 0.006f, RandomShade(builder, border, 0.75f, 1));
    }
    z = end;
  }
}

void AddFringe(PieceBuilder& builder) {
  for (float x = -halfCarpetWidth + 0.12f; x < halfCarpetWidth; x += 0.24f) {
    const float length = builder.random.Range(0.1f, 0.55f);
    const Colour colour = RandomShade(builder, carpet, 0.8f, 1);
    builder.AddSheet({{x - 0.12f, 0}, {x + 0.12f, 0}, {x + builder.random.Range(-0.08f, 0.08f), -length}}, onSlabs,
                     colour);
  }
}

void AddMedallion(PieceBuilder& builder) {
  AddDisc(builder, Dressing::CrossingReach + 0.22f, 8, onSlabs + 0.003f, Colour::FromHex(carpet) * 0.95f);
  AddDisc(builder, Dressing::CrossingReach + 0.06f, 8, onSlabs + 0.009f, Colour::FromHex(border) * 0.85f);
  AddDisc(builder, Dressing::CrossingReach - 0.06f, 8, onSlabs + 0.015f, Colour::FromHex(carpet) * 1.05f);
  AddDisc(builder, 0.42f, 4, onSlabs + 0.021f, Colour::FromHex(border));
  AddDisc(builder, 0.24f, 4, onSlabs + 0.027f, Colour::FromHex(carpet) * 0.8f);
}

// A slab in the floor. Its owner paid extra for a place near the path.
void AddGravestone(PieceBuilder& builder) {
  AddSheet(builder, -0.68f, -1.15f, 0.68f, 1.15f, onSlabs, builder.colours.trim * 0.72f);
  AddSheet(builder, -0.58f, -1.05f, 0.58f, 1.05f, onSlabs + 0.005f, builder.colours.floor[3]);
  builder.AddSheet({{0, -0.1f}, {-0.2f, 0.4f}, {0, 0.75f}, {0.2f, 0.4f}}, onSlabs + 0.01f,
                   Colour::FromHex(brass) * 0.9f);
  for (float z : {-0.35f, -0.55f, -0.75f}) {
    const float x = builder.random.Range(0.25f, 0.42f);
    AddSheet(builder, -x, z, x, z + 0.06f, onSlabs + 0.01f, builder.colours.gap * 1.2f);
  }
}

void AddCandles(PieceBuilder& builder, Vector3 middle, int count) {
  for (int i = 0; i < count; ++i) {
    const float length = builder.random.Range(0.1f, 0.3f),
                offset = static_cast<float>(i) - 0.5f * static_cast<float>(count - 1);
    const Vector3 position = middle + Vector3{0.2f * offset, 0, builder.random.Range(-0.08f, 0.08f)};
    builder.AddObject(Solid::Cylinder(0.14f, 0.1f, 0.05f, 6), position + engine::up * 0.025f,
                      Colour::FromHex("#B9A988"));
    builder.AddObject(Solid::Cylinder(0.08f, 0.07f, length, 5), position + engine::up * (length / 2),
                      Colour::FromHex("#D9C9A8"));
    builder.AddObject(Solid::Gem({0.075f, 0.19f, 0.075f}, 5, -0.35f), position + engine::up * (length + 0.18f),
                      Colour::FromHex("#FFA53A"), 2.4f);
  }
}

void AddSkull(PieceBuilder& builder, Vector3 position, float yaw) {
  const Rotation rotation = Rotation::Euler(0, yaw, 0);
  AddStone(builder, {0.17f, 0.16f, 0.19f}, position + engine::up * 0.13f, RandomShade(builder, bone, 0.85f, 1));
  for (float side : {-0.07f, 0.07f})
    builder.AddObject(Solid::Gem({0.05f, 0.05f, 0.03f}, 4, 0), position + rotation * Vector3{side, 0.15f, -0.17f},
                      Colour::FromHex("#2A1838"), 0, rotation);
}

// Tilted with age. `foot` is the middle of its base.
void AddHeadstone(PieceBuilder& builder, Vector3 foot, float height, Rotation rotation) {
  const float roll = builder.random.Range(-8, 8), pitch = builder.random.Range(-12, 4);
  const Rotation leaning = rotation * Rotation::Euler(pitch, 0, roll);
  builder.AddObject(Solid::Box({0.56f, height, 0.16f}, 0.05f, {0.72f, 1}), foot + engine::up * (height / 2),
                    builder.colours.trim * 0.85f, 0, leaning);
  builder.AddObject(Solid::Gem({0.09f, 0.15f, 0.04f}, 4, 0), foot + leaning * Vector3{0, height * 0.6f, -0.1f},
                    Colour::FromHex(brass), 0, leaning);
}

void AddCryptSupplies(PieceBuilder& builder) {
  switch (builder.random.Next(3)) {
    case 0:  // two headstones
      for (float x : {-0.4f, 0.4f}) AddHeadstone(builder, {x, 0, -0.42f}, builder.random.Range(0.65f, 0.95f), {});
      return AddCandles(builder, {-0.4f, 0, -0.64f}, 2);
    case 1:  // a shelf for candles
      builder.AddObject(Solid::Box({1.5f, 0.3f, 0.42f}, 0.04f), {0, 0.15f, -0.45f}, builder.colours.trim * 0.8f);
      AddCandles(builder, {-0.42f, 0.3f, -0.45f}, 3);
      return AddCandles(builder, {0.3f, 0.3f, -0.45f}, 3);
    default:
      for (const Vector3 position :
           {Vector3{-0.34f, 0, -0.45f}, {0, 0, -0.5f}, {0.34f, 0, -0.45f}, {-0.14f, 0.24f, -0.47f}})
        AddSkull(builder, position, builder.random.Range(-30, 30));
      AddCandles(builder, {0.72f, 0, -0.5f}, 2);
  }
}

// On top of the walls

// Loose, broken slabs.
void AddSlabs(PieceBuilder& builder, Vector3 middle) {
  for (int i = builder.random.Next(3); i > 0; --i) {
    const Vector3 size{builder.random.Range(0.7f, 1.3f), 0.24f, builder.random.Range(0.5f, 0.9f)};
    const float roll = builder.random.Range(-9, 9), yaw = builder.random.Range(0, 360),
                pitch = builder.random.Range(-9, 9);
    const Colour colour = builder.WallColour() * 0.9f;
    builder.AddObject(Solid::Box(size, 0), middle + RandomOffset(builder, 0.7f) + engine::up * 0.06f, colour, 0,
                      Rotation::Euler(pitch, yaw, roll));
  }
}

void AddBones(PieceBuilder& builder, Vector3 middle) {
  AddSkull(builder, middle, builder.random.Range(0, 360));
  for (int i = 0; i < 4; ++i) {
    const Rotation rotation = Rotation::Euler(90, builder.random.Range(0, 360), 0);
    const Colour colour = RandomShade(builder, bone, 0.85f, 1);
    builder.AddObject(Solid::Cylinder(0.05f, 0.05f, 0.55f, 5),
                      middle + RandomOffset(builder, 0.5f) + engine::up * 0.05f, colour, 0, rotation);
  }
}

// A grave with a headstone.
void AddGrave(PieceBuilder& builder, Vector3 middle, bool isVisited) {
  const Rotation askew = Rotation::Euler(0, builder.random.Range(-8, 8), 0);
  const Rotation rotation = Rotation::Euler(0, 90.0f * static_cast<float>(builder.random.Next(4)), 0) * askew;
  const auto add = [&](const Solid& solid, Vector3 position, Colour colour) {
    builder.AddObject(solid, middle + rotation * position, colour, 0, rotation);
  };
  add(Solid::Box({1.1f, 0.2f, 1.9f}, 0.04f), {0, 0.06f, 0}, builder.colours.trim * 0.72f);
  add(Solid::Box({0.86f, 0.16f, 1.64f}, 0.05f), {0, 0.2f, 0}, builder.WallColour());
  add(Solid::Gem({0.16f, 0.05f, 0.3f}, 4, 0), {0, 0.29f, 0.2f}, Colour::FromHex(brass));
  AddHeadstone(builder, middle + rotation * Vector3{0, 0, 1.02f}, 0.68f, rotation);
  if (isVisited) AddCandles(builder, middle + rotation * Vector3{0, 0.28f, -0.5f}, 3);
}

void AddSkulls(PieceBuilder& builder, Vector3 middle) {
  const float yaw = builder.random.Range(0, 360);
  const Rotation rotation = Rotation::Euler(0, yaw, 0);
  constexpr Vector3 positions[] = {
      {-0.36f, 0, 0}, {0, 0, 0.05f}, {0.36f, 0, 0}, {-0.18f, 0.24f, 0.06f}, {0.18f, 0.24f, 0.02f}};
  for (Vector3 position : positions)
    AddSkull(builder, middle + rotation * position, yaw + builder.random.Range(-25, 25));
}

void AddCryptLitter(PieceBuilder& builder, Vector3 middle) {
  const int roll = builder.random.Next(10);
  if (roll < 3) return AddGrave(builder, middle, roll == 0);
  if (roll == 3) return AddSkulls(builder, middle);
  if (roll < 6) return AddBones(builder, middle);
  AddSlabs(builder, middle);
  AddRubble(builder, middle);
}

void AddSmallLitter(PieceBuilder& builder, Vector3 middle) {
  if (builder.random.Next(2) == 0)
    AddBones(builder, middle);
  else
    AddRubble(builder, middle);
}

}  // namespace

const Dressing::ThemePieces Dressing::ThemePieces::catacomb = {.path = AddCarpet,
                                                               .crossing = AddMedallion,
                                                               .end = AddFringe,
                                                               .patch = AddGravestone,
                                                               .wallLitter = AddPebbles,
                                                               .wallSupplies = AddCryptSupplies,
                                                               .litter = AddCryptLitter,
                                                               .besideFire = AddSmallLitter};

}  // namespace world
