#include "game/world/workshop/Litter.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

void AddStone(Mason& mason, Vector3 radii, Vector3 place, Colour colour) {
  const Rotation turned = Rotation::Euler(mason.random.Range(-12, 12), mason.random.Range(0, 360), 0);
  mason.solids.push_back(
      Solid::Ball(radii, false).Placed(Matrix::Placed(place, turned)).Painted(colour).Facing(engine::up));
}

void AddRubble(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(4); i > 0; --i) {
    const float radius = mason.random.Range(0.16f, 0.42f);
    const Vector3 aside{mason.random.Range(-1, 1), 0, mason.random.Range(-1, 1)};
    AddStone(mason, {radius, radius * 0.8f, radius * 1.2f}, middle + aside, mason.WallColour() * 0.9f);
  }
}

// Broken slabs that nobody has laid.
void AddSlabs(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(3); i > 0; --i) {
    const Vector3 size{mason.random.Range(0.7f, 1.3f), 0.24f, mason.random.Range(0.5f, 0.9f)};
    const Rotation turned =
        Rotation::Euler(mason.random.Range(-9, 9), mason.random.Range(0, 360), mason.random.Range(-9, 9));
    const Vector3 place = middle + Vector3{mason.random.Range(-0.7f, 0.7f), 0.06f, mason.random.Range(-0.7f, 0.7f)};
    mason.solids.push_back(
        Solid::Box(size, 0).Placed(Matrix::Placed(place, turned)).Painted(mason.WallColour() * 0.9f));
  }
}

// Roots creep apart from one place, each piece thinner than the last, and moss grows between them.
void AddRoots(Mason& mason, Vector3 middle) {
  if (mason.random.Next(2) == 0) {
    AddStone(mason, {mason.random.Range(0.4f, 0.8f), 0.16f, 0.4f}, middle, Colour::FromHex("#4C6B42"));
    return;
  }
  for (int root = mason.random.Next(2, 5); root > 0; --root) {
    float yaw = mason.random.Range(0, 360), thickness = 0.17f;
    Vector3 place = middle;
    for (int piece = 0; piece < 3; ++piece) {
      constexpr float length = 0.45f, sinking = 8;
      const Rotation turned = Rotation::Euler(90 + sinking, yaw, 0);
      const Vector3 way = turned * engine::up * length;
      mason.solids.push_back(Solid::Cylinder(thickness, thickness * 0.65f, length * 1.15f, 5)
                                 .Placed(Matrix::Placed(place + way / 2, turned))
                                 .Painted(Colour::FromHex("#57503A"))
                                 .Facing(engine::up));
      place += way;
      yaw += mason.random.Range(-45, 45);
      thickness *= 0.65f;
    }
  }
}

void AddSnow(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(3); i > 0; --i) {
    const float radius = mason.random.Range(0.4f, 0.8f);
    const Vector3 aside{mason.random.Range(-0.7f, 0.7f), -0.05f, mason.random.Range(-0.7f, 0.7f)};
    mason.solids.push_back(Solid::Ball({radius, 0.3f, radius * 0.8f})
                               .Placed(Matrix::Placed(middle + aside, {}))
                               .Painted(Colour::FromHex("#86A6CA"))
                               .Facing(engine::up));
  }
}

}  // namespace

void AddLitter(Mason& mason, config::LevelClass theme, Vector3 middle) {
  using enum config::LevelClass;
  if (theme == Catacomb) return AddSlabs(mason, middle);
  if (theme == Sewers) return AddRoots(mason, middle);
  if (theme == IceCave) return AddSnow(mason, middle);
  AddRubble(mason, middle);
}

}  // namespace world
