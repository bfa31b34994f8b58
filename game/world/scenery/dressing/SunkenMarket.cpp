/*
 * Scatters a flooded market over the quays: one draw picks a puddle, a gangway or a rug with
 * goods, each built around the centre of its piece. Only the table at the end is visible outside,
 * and it sets just the patch and the two kinds of top litter.
 */
#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Sunken market: the river came on a market day. Those who could swim stayed open.
//
// There are no walls and no path here, only goods and puddles on the quays.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

// Water that the last wave left behind, with two glints on it.
void AddWave(PieceBuilder& builder) {
  AddPuddle(builder, 1.1f, Colour::FromHex("#2C6270"), 0.08f);
  for (const float x : {-0.25f, 0.2f}) {
    // Puts the glints on a diagonal, at z = -0.2 and z = 0.16.
    const float z = x * 0.8f;
    builder.AddSheet({{x - 0.3f, z}, {x, z + 0.035f}, {x + 0.34f, z + 0.01f}, {x, z - 0.02f}}, onSlabs + 2 * layer,
                     Colour::FromHex("#A4DCE0"), 0.15f);
  }
}

void AddFish(PieceBuilder& builder, Vector3 position, float yaw) {
  const Rotation rotation = Rotation::Euler(0, yaw, 0);
  const Colour scales = RandomShade(builder, "#9FC4CC", 0.8f, 1.05f);
  builder.AddObject(Solid::Gem({0.09f, 0.06f, 0.22f}, 5, 0), position + engine::up * 0.05f, rotation, scales);
  // The tail's offset is turned by the same rotation as the body, or it would come loose from a
  // fish with a yaw.
  builder.AddObject(Solid::Gem({0.1f, 0.03f, 0.07f}, 4, 0), position + rotation * Vector3{0, 0.05f, -0.24f}, rotation,
                    scales * 0.8f);
}

void AddBowl(PieceBuilder& builder, Vector3 position) {
  constexpr const char* spices[] = {"#E0A030", "#C8502E", "#7FA848", "#B65C9C"};
  builder.AddObject(Solid::Cylinder(0.1f, 0.18f, 0.13f, 8), position + engine::up * 0.065f, Colour::FromHex("#8A6448"));
  const Colour spice = Colour::FromHex(spices[builder.random.Next(4)]) * 0.85f;
  // The heap reaches from 0.115 to 0.225. The bowl ends at 0.13, so the heap's foot is hidden
  // below the rim.
  builder.AddObject(Solid::Cylinder(0.15f, 0.02f, 0.11f, 7), position + engine::up * 0.17f, spice);
}

// A rug with what its owner has for sale.
void AddRug(PieceBuilder& builder) {
  constexpr const char* cloths[] = {"#8C3B3A", "#2E6F78", "#7A5A9C", "#96702F"};
  const Colour cloth = Colour::FromHex(cloths[builder.random.Next(4)]) * 0.85f;
  AddRectangle(builder, {.west = -0.95f, .east = 0.95f, .south = -0.66f, .north = 0.66f}, onSlabs, cloth);
  // x is the west edge of a stripe, hence the uneven numbers: the stripes cover -0.82 to -0.7 and
  // 0.7 to 0.82.
  for (const float x : {-0.82f, 0.7f})
    AddRectangle(builder, {.west = x, .east = x + 0.12f, .south = -0.66f, .north = 0.66f}, onSlabs + layer,
                 Colour::FromHex("#D8C49A") * 0.8f);
  // Drawn once for the whole rug, so fish and spices never share one.
  const bool isFishmonger = builder.random.Next(2) == 0;
  for (const float x : {-0.45f, 0.0f, 0.45f}) {
    for (const float z : {-0.3f, 0.3f}) {
      if (builder.random.Next(4) == 0) continue;  // sold
      // At most, a bowl reaches 0.45 + 0.06 + 0.18 = 0.69, just short of the stripe at 0.7.
      const Vector3 position{x + builder.random.Range(-0.06f, 0.06f), onSlabs, z};
      if (isFishmonger)
        AddFish(builder, position, builder.random.Range(-20, 20));
      else
        AddBowl(builder, position);
    }
  }
}

// Planks over a hole in the quay
void AddGangway(PieceBuilder& builder) {
  AddPuddle(builder, 0.85f, Colour::FromHex("#1E4A58"), 0.08f);
  // Planks 0.28 wide at steps of 0.33 leave gaps of 0.05, through which the water shows.
  for (const float x : {-0.5f, -0.17f, 0.16f, 0.49f}) {
    const float yaw = builder.random.Range(-4, 4);
    const float length = builder.random.Range(1.7f, 2.1f);
    AddBar(builder, {0.28f, 0.06f, length}, {x, onSlabs + 0.03f, 0}, RandomShade(builder, "#7C5843", 0.8f, 1.05f), yaw);
  }
}

void AddMarketPatch(PieceBuilder& builder) {
  // Of six draws, two give a wave, one a gangway and three a rug.
  switch (builder.random.Next(6)) {
    case 0:
    case 1:
      return AddWave(builder);
    case 2:
      return AddGangway(builder);
    default:
      AddRug(builder);
  }
}

}  // namespace

// The pieces for paths and walls stay null here, so they must be checked before they are called.
const Dressing::ThemePieces Dressing::ThemePieces::sunkenMarket = {
    .patch = AddMarketPatch, .topLitter = AddRubble, .topLitterBesideFire = AddRubble};

}  // namespace world
