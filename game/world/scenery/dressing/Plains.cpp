#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Plains: nobody has left anything here but grass. There are no walls, so this "litter" grows on the ground that
// creatures walk on.
namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

// Tufts of grass, with the occasional flower.
void AddGrass(PieceBuilder& builder, Vector3 middle) {
  for (int tuft = builder.random.Next(1, 5); tuft > 0; --tuft) {
    const Vector3 position = middle + RandomOffset(builder, 1.2f);
    const Colour colour = builder.FloorColour() * 1.3f;
    for (float yaw : {0.0f, 125.0f, 240.0f}) {
      const Rotation leaning = Rotation::Euler(0, yaw + builder.random.Range(-30, 30), 0) * Rotation::Euler(20, 0, 0);
      const float length = builder.random.Range(0.2f, 0.42f);
      builder.solids.push_back(
          Solid::Cylinder(0.055f, 0, length, 3)
              .Transformed(Matrix::FromTransform(position + leaning * engine::up * (length / 2), leaning))
              .Painted(colour)
              .Facing(engine::up));
    }
    if (builder.random.Next(7) > 0) continue;
    const char* const petals[] = {"#F4E9D2", "#F0C24A", "#B58CE0"};
    builder.solids.push_back(Solid::Gem({0.1f, 0.07f, 0.1f}, 5)
                                 .Transformed(Matrix::FromTransform(position + engine::up * 0.38f, {}))
                                 .Painted(Colour::FromHex(petals[builder.random.Next(3)]), 0.15f)
                                 .Facing(engine::up));
  }
}

}  // namespace

const Dressing::ThemePieces Dressing::ThemePieces::plains = {.topLitter = AddGrass, .topLitterBesideFire = AddGrass};

}  // namespace world
