#include "game/world/workshop/dressing/Kind.h"
#include "game/world/workshop/dressing/Trinkets.h"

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
void AddGrass(Mason& mason, Vector3 middle) {
  for (int tuft = mason.random.Next(1, 5); tuft > 0; --tuft) {
    const Vector3 place = middle + Aside(mason, 1.2f);
    const Colour colour = mason.FloorColour() * 1.3f;
    for (float yaw : {0.0f, 125.0f, 240.0f}) {
      const Rotation leaning = Rotation::Euler(0, yaw + mason.random.Range(-30, 30), 0) * Rotation::Euler(20, 0, 0);
      const float length = mason.random.Range(0.2f, 0.42f);
      mason.solids.push_back(Solid::Cylinder(0.055f, 0, length, 3)
                                 .Placed(Matrix::Placed(place + leaning * engine::up * (length / 2), leaning))
                                 .Painted(colour)
                                 .Facing(engine::up));
    }
    if (mason.random.Next(7) > 0) continue;
    const char* const petals[] = {"#F4E9D2", "#F0C24A", "#B58CE0"};
    mason.solids.push_back(Solid::Gem({0.1f, 0.07f, 0.1f}, 5)
                               .Placed(Matrix::Placed(place + engine::up * 0.38f, {}))
                               .Painted(Colour::FromHex(petals[mason.random.Next(3)]), 0.15f)
                               .Facing(engine::up));
  }
}

}  // namespace

const Dressing::Kind Dressing::Kind::plains = {.litter = AddGrass, .besideFire = AddGrass};

}  // namespace world
