#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Catacombs: a worn carpet leads past the graves, some of which still get visitors.
//
// The end of this file lists the pieces that rooms are decorated with, and the function that builds each.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

constexpr const char *carpet = "#4B4070", *border = "#A8946A", *brass = "#A98A55", *flame = "#FFA53A";

// The carpet, which leads from door to door

constexpr float halfCarpetWidth = 0.82f;

// A light stripe near each edge of the carpet. Here and there, it is worn away.
void AddStripes(PieceBuilder& builder, float begin, float end) {
  constexpr float width = 0.1f, outer = halfCarpetWidth - width, inner = outer - width;
  if (builder.random.Next(6) > 0) {
    AddRectangle(builder, {.west = -outer, .east = -inner, .south = begin, .north = end}, onSlabs + layer,
                 RandomShade(builder, border, 0.75f, 1));
  }
  if (builder.random.Next(6) > 0) {
    AddRectangle(builder, {.west = inner, .east = outer, .south = begin, .north = end}, onSlabs + layer,
                 RandomShade(builder, border, 0.75f, 1));
  }
}

void AddCarpet(PieceBuilder& builder, float from) {
  for (float begin = from; begin < PieceBuilder::half - 0.01f;) {
    const float end = EndOfSection(begin);
    AddRectangle(builder, {.west = -halfCarpetWidth, .east = halfCarpetWidth, .south = begin, .north = end}, onSlabs,
                 RandomShade(builder, carpet, 0.9f, 1.1f));
    AddStripes(builder, begin, end);
    begin = end;
  }
}

// The end of the carpet: a row of pointed threads.
void AddFringe(PieceBuilder& builder) {
  constexpr float halfWidth = 0.12f;  // of a thread
  for (float x = -halfCarpetWidth + halfWidth; x < halfCarpetWidth; x += 2 * halfWidth) {
    const float length = builder.random.Range(0.1f, 0.55f);
    const Colour colour = RandomShade(builder, carpet, 0.8f, 1);
    const float tip = x + builder.random.Range(-0.08f, 0.08f);
    builder.AddSheet({{x - halfWidth, 0}, {x + halfWidth, 0}, {tip, -length}}, onSlabs, colour);
  }
}

// Where carpets meet: discs with eight corners, and two squares in the middle. Each is smaller than the one below.
void AddMedallion(PieceBuilder& builder) {
  float height = onSlabs + layer / 2;  // between the carpet and its stripes
  const auto add = [&](float radius, int corners, Colour colour) {
    AddDisc(builder, radius, corners, height, colour);
    height += layer;
  };
  add(Dressing::crossingReach + 0.22f, 8, Colour::FromHex(carpet) * 0.95f);
  add(Dressing::crossingReach + 0.06f, 8, Colour::FromHex(border) * 0.85f);
  add(Dressing::crossingReach - 0.06f, 8, Colour::FromHex(carpet) * 1.05f);
  add(0.42f, 4, Colour::FromHex(border));
  add(0.24f, 4, Colour::FromHex(carpet) * 0.8f);
}

// A slab in the floor, with a brass ornament and three lines of writing. Its owner paid extra for a place near the
// path.
void AddGravestone(PieceBuilder& builder) {
  constexpr float rim = onSlabs, stone = rim + 0.005f, ornament = rim + 0.01f;  // the heights of its layers
  AddRectangle(builder, {.west = -0.68f, .east = 0.68f, .south = -1.15f, .north = 1.15f}, rim,
               builder.colours.trim * 0.72f);
  AddRectangle(builder, {.west = -0.58f, .east = 0.58f, .south = -1.05f, .north = 1.05f}, stone,
               builder.colours.floor[3]);
  builder.AddSheet({{0, -0.1f}, {-0.2f, 0.4f}, {0, 0.75f}, {0.2f, 0.4f}}, ornament, Colour::FromHex(brass) * 0.9f);
  for (const float south : {-0.35f, -0.55f, -0.75f}) {
    const float halfLength = builder.random.Range(0.25f, 0.42f);
    AddRectangle(builder, {.west = -halfLength, .east = halfLength, .south = south, .north = south + 0.06f}, ornament,
                 builder.colours.gap * 1.2f);
  }
}

// Things that are found along walls, and on top of them

// A headstone that leans a little, because it is old. `foot` is the middle of its base.
void AddHeadstone(PieceBuilder& builder, Vector3 foot, float height, Rotation rotation) {
  const float roll = builder.random.Range(-8, 8), pitch = builder.random.Range(-12, 4);
  const Rotation leaning = rotation * Rotation::Euler(pitch, 0, roll);
  builder.AddObject(Solid::Box({0.56f, height, 0.16f}, 0.05f, {0.72f, 1}), foot + engine::up * (height / 2), leaning,
                    builder.colours.trim * 0.85f);
  builder.AddObject(Solid::Gem({0.09f, 0.15f, 0.04f}, 4, 0), foot + leaning * Vector3{0, height * 0.6f, -0.1f}, leaning,
                    Colour::FromHex(brass));
}

void AddCryptSupplies(PieceBuilder& builder) {
  switch (builder.random.Next(3)) {
    case 0:  // two headstones
      for (float x : {-0.4f, 0.4f}) AddHeadstone(builder, {x, 0, -0.42f}, builder.random.Range(0.65f, 0.95f), {});
      return AddCandles(builder, {-0.4f, 0, -0.64f}, 2, flame);
    case 1:  // a shelf for candles
      builder.AddObject(Solid::Box({1.5f, 0.3f, 0.42f}, 0.04f), {0, 0.15f, -0.45f}, builder.colours.trim * 0.8f);
      AddCandles(builder, {-0.42f, 0.3f, -0.45f}, 3, flame);
      return AddCandles(builder, {0.3f, 0.3f, -0.45f}, 3, flame);
    default:  // three skulls with a fourth on top, and candles beside them
      for (const Vector3 position :
           {Vector3{-0.34f, 0, -0.45f}, {0, 0, -0.5f}, {0.34f, 0, -0.45f}, {-0.14f, 0.24f, -0.47f}})
        AddSkull(builder, position, builder.random.Range(-30, 30));
      AddCandles(builder, {0.72f, 0, -0.5f}, 2, flame);
  }
}

// Loose, broken slabs.
void AddSlabs(PieceBuilder& builder, Vector3 middle) {
  for (int i = builder.random.Next(3); i > 0; --i) {
    const Vector3 size{builder.random.Range(0.7f, 1.3f), 0.24f, builder.random.Range(0.5f, 0.9f)};
    const float roll = builder.random.Range(-9, 9);
    const float yaw = builder.random.Range(0, 360);
    const float pitch = builder.random.Range(-9, 9);
    const Colour colour = builder.WallColour() * 0.9f;
    const Vector3 position = middle + RandomOffset(builder, 0.7f) + engine::up * 0.06f;
    builder.AddObject(Solid::Box(size, 0), position, Rotation::Euler(pitch, yaw, roll), colour);
  }
}

// A grave with a headstone, and the candles that its visitors have left.
void AddGrave(PieceBuilder& builder, Vector3 middle, int candles) {
  const Rotation askew = Rotation::Euler(0, builder.random.Range(-8, 8), 0);
  const Rotation rotation = Rotation::Euler(0, 90.0f * static_cast<float>(builder.random.Next(4)), 0) * askew;
  const auto add = [&](const Solid& solid, Vector3 position, Colour colour) {
    builder.AddObject(solid, middle + rotation * position, rotation, colour);
  };
  add(Solid::Box({1.1f, 0.2f, 1.9f}, 0.04f), {0, 0.06f, 0}, builder.colours.trim * 0.72f);
  add(Solid::Box({0.86f, 0.16f, 1.64f}, 0.05f), {0, 0.2f, 0}, builder.WallColour());
  add(Solid::Gem({0.16f, 0.05f, 0.3f}, 4, 0), {0, 0.29f, 0.2f}, Colour::FromHex(brass));
  AddHeadstone(builder, middle + rotation * Vector3{0, 0, 1.02f}, 0.68f, rotation);
  AddCandles(builder, middle + rotation * Vector3{0, 0.28f, -0.5f}, candles, flame);
}

void AddCryptLitter(PieceBuilder& builder, Vector3 middle) {
  switch (builder.random.Next(10)) {
    case 0:
      AddGrave(builder, middle, 3);
      break;
    case 1:
    case 2:
      AddGrave(builder, middle, 0);
      break;
    case 3:
      AddSkulls(builder, middle);
      break;
    case 4:
    case 5:
      AddBones(builder, middle);
      break;
    default:
      AddSlabs(builder, middle);
      AddRubble(builder, middle);
  }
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
                                                               .topLitter = AddCryptLitter,
                                                               .topLitterBesideFire = AddSmallLitter};

}  // namespace world
