#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Old mineshaft: the king had himself buried with everything he owned. It took a while to carry down.
//
// The end of this file lists the pieces that rooms are decorated with, and the function that builds each.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

constexpr const char *velvet = "#541D36", *gilding = "#C08E3C", *coin = "#D9A441", *oldWood = "#5A4030";

// The path from door to door: the rails of the old mine, gilded, with velvet between them.

constexpr float halfTrackWidth = 0.6f;

void AddOldSleepers(PieceBuilder& builder, float from) {
  for (float z = PieceBuilder::half - 0.25f; z > from; z -= 0.5f) {
    const bool isMissing = builder.random.Next(9) == 0;
    if (isMissing) continue;
    const float length = builder.random.Range(1.66f, 1.84f);
    AddBar(builder, {length, 0.1f, 0.2f}, {0, onSlabs - 0.055f, z}, RandomShade(builder, oldWood, 0.85f, 1.1f));
  }
}

// Velvet between the rails, with a row of golden diamonds.
void AddVelvet(PieceBuilder& builder, float from) {
  for (float begin = from; begin < PieceBuilder::half - 0.01f;) {
    const float end = EndOfSection(begin);
    AddRectangle(builder, {.west = -halfTrackWidth, .east = halfTrackWidth, .south = begin, .north = end}, onSlabs,
                 RandomShade(builder, velvet, 0.88f, 1.1f));
    const float middle = (begin + end) / 2;
    const bool isWorn = builder.random.Next(5) == 0;
    if (!isWorn) {
      builder.AddSheet({{0, middle - 0.2f}, {-0.13f, middle}, {0, middle + 0.2f}, {0.13f, middle}}, onSlabs + layer,
                       RandomShade(builder, gilding, 0.75f, 0.95f));
    }
    begin = end;
  }
}

void AddRoyalTrack(PieceBuilder& builder, float from) {
  AddOldSleepers(builder, from);
  AddVelvet(builder, from);
  for (const float x : {-halfTrackWidth, halfTrackWidth}) {
    builder.AddObject(Solid::Box({0.1f, 0.1f, PieceBuilder::half - from}, 0),
                      {x, onSlabs + 0.02f, (from + PieceBuilder::half) / 2},
                      RandomShade(builder, gilding, 0.9f, 1.05f));
  }
}

// The end of the track: a gilded beam across the rails.
void AddRoyalBuffer(PieceBuilder& builder) {
  builder.AddObject(Solid::Box({1.6f, 0.16f, 0.24f}, 0.02f), {0, onSlabs + 0.06f, -0.06f},
                    Colour::FromHex(gilding) * 0.95f);
}

// A star of brass and velvet. The king wanted to see where his tracks cross.
void AddRoyalCrossing(PieceBuilder& builder) {
  constexpr float height = onSlabs + 0.075f;  // just above the rails
  AddDisc(builder, Dressing::crossingReach + 0.16f, 12, height, Colour::FromHex(gilding));
  AddDisc(builder, Dressing::crossingReach + 0.02f, 12, height + layer, Colour::FromHex(velvet));
  for (int ray = 0; ray < 8; ++ray) {
    const bool isLong = ray % 2 == 0;
    const auto at = [&](float x, float z) { return Rotated({x, z}, 45 * static_cast<float>(ray)); };
    builder.AddSheet({at(0, 0), at(-0.13f, 0.26f), at(0, isLong ? 0.86f : 0.6f), at(0.13f, 0.26f)}, height + 2 * layer,
                     Colour::FromHex(gilding) * (isLong ? 1.0f : 0.8f));
  }
  AddDisc(builder, 0.16f, 8, height + 3 * layer, Colour::FromHex("#8F2A34"));
}

// Things that are found beside the path

// Coins on the ground. Nobody picks them up: he has counted them.
void AddCoins(PieceBuilder& builder, Vector3 middle, float reach, int count) {
  for (int i = 0; i < count; ++i) {
    const float radius = builder.random.Range(0.06f, 0.1f);
    const float pitch = builder.random.Range(-14, 14), roll = builder.random.Range(-14, 14);
    const Vector3 position = middle + RandomOffset(builder, reach);
    builder.AddObject(Solid::Cylinder(radius, radius, 0.03f, 6), position, Rotation::Euler(pitch, 0, roll),
                      RandomShade(builder, coin, 0.75f, 1));
  }
}

void AddRoyalPatch(PieceBuilder& builder) {
  AddCoins(builder, engine::up * (onSlabs + 0.02f), 0.8f, builder.random.Next(5, 11));
  if (builder.random.Next(2) == 0) return;
  // A fallen banner
  const Colour cloth = RandomShade(builder, velvet, 0.95f, 1.2f);
  builder.AddSheet({{-0.45f, -0.95f}, {-0.5f, 0.6f}, {0, 0.95f}, {0.5f, 0.6f}, {0.45f, -0.95f}}, onSlabs, cloth);
  AddRectangle(builder, {.west = -0.47f, .east = 0.47f, .south = -0.9f, .north = -0.78f}, onSlabs + layer,
               Colour::FromHex(gilding) * 0.9f);
  builder.AddSheet({{0, -0.4f}, {-0.2f, 0}, {0, 0.4f}, {0.2f, 0}}, onSlabs + layer, Colour::FromHex(gilding) * 0.9f);
}

// Things that are found along walls, and on top of them

// A heap of coins, with whatever else was in the vault.
void AddHoard(PieceBuilder& builder, Vector3 middle, float radius) {
  builder.AddObject(Solid::Ball({radius, radius * 0.42f, radius * 0.7f}, false), middle,
                    Rotation::Euler(0, builder.random.Range(-20, 20), 0), Colour::FromHex(coin) * 0.58f);
  builder.AddObject(Solid::Ball({radius * 0.6f, radius * 0.4f, radius * 0.5f}, false),
                    middle + Vector3{radius * 0.2f, radius * 0.16f, 0}, Colour::FromHex(coin) * 0.7f);
  AddCoins(builder, middle + engine::up * 0.03f, radius * 0.9f, 5);
}

void AddGoblet(PieceBuilder& builder, Vector3 foot) {
  const Colour gold = Colour::FromHex(coin);
  builder.AddObject(Solid::Cylinder(0.09f, 0.03f, 0.12f, 6), foot + engine::up * 0.06f, gold * 0.85f);
  builder.AddObject(Solid::Cylinder(0.06f, 0.13f, 0.18f, 7), foot + engine::up * 0.21f, gold);
}

// Bars of gold, three on the ground and two on top.
void AddGoldBars(PieceBuilder& builder, Vector3 middle) {
  constexpr Vector3 positions[] = {{-0.34f, 0, 0}, {0, 0, 0}, {0.34f, 0, 0}, {-0.17f, 0.15f, 0}, {0.17f, 0.15f, 0}};
  for (const Vector3 position : positions) {
    const float yaw = builder.random.Range(-4, 4);
    builder.AddObject(Solid::Box({0.28f, 0.15f, 0.5f}, 0.01f, {0.72f, 0.84f}), middle + position + engine::up * 0.075f,
                      Rotation::Euler(0, yaw, 0), RandomShade(builder, coin, 0.75f, 0.95f));
  }
}

void AddRoyalSupplies(PieceBuilder& builder) {
  switch (builder.random.Next(4)) {
    case 0:
      return AddGoldBars(builder, {0, 0, -0.46f});
    case 1:
      AddHoard(builder, {0, 0, -0.46f}, 0.46f);
      return AddGoblet(builder, {0.62f, 0, -0.5f});
    case 2:  // two shields that lean against the wall
      for (const float x : {-0.36f, 0.36f}) {
        const Rotation leaning = Rotation::Euler(74, 0, 0);
        builder.AddObject(Solid::Cylinder(0.34f, 0.34f, 0.06f, 8), {x, 0.34f, -0.34f}, leaning,
                          Colour::FromHex(gilding) * 0.9f);
        builder.AddObject(Solid::Cylinder(0.27f, 0.25f, 0.06f, 8), {x, 0.35f, -0.37f}, leaning,
                          Colour::FromHex(velvet) * 1.2f);
        builder.AddObject(Solid::Ball({0.08f, 0.08f, 0.08f}, false), {x, 0.36f, -0.41f}, Colour::FromHex(coin));
      }
      return;
    default:
      AddGoblet(builder, {-0.3f, 0, -0.5f});
      AddCoins(builder, {0.1f, 0.02f, -0.5f}, 0.2f, 6);
  }
}

void AddCoinsAtWall(PieceBuilder& builder) {
  AddPebbles(builder);
  if (builder.random.Next(3) == 0) AddCoins(builder, {0, 0.02f, -0.5f}, 0.18f, 3);
}

void AddRoyalLitter(PieceBuilder& builder, Vector3 middle) {
  switch (builder.random.Next(8)) {
    case 0:
      return AddHoard(builder, middle, 0.6f);
    case 1:
      return AddGoldBars(builder, middle);
    case 2:
    case 3:
      AddGems(builder, middle + RandomOffset(builder, 0.7f), 0.42f, coin, 0.15f);
      return AddRubble(builder, middle);
    default:
      AddRubble(builder, middle);
  }
}

}  // namespace

const Dressing::ThemePieces Dressing::ThemePieces::oldMineshaft = {.path = AddRoyalTrack,
                                                                   .crossing = AddRoyalCrossing,
                                                                   .end = AddRoyalBuffer,
                                                                   .patch = AddRoyalPatch,
                                                                   .wallLitter = AddCoinsAtWall,
                                                                   .wallSupplies = AddRoyalSupplies,
                                                                   .topLitter = AddRoyalLitter,
                                                                   .topLitterBesideFire = AddRubble};

}  // namespace world
