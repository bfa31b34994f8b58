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

Vector3 Aside(Mason& mason, float farthest) {
  return {mason.random.Range(-farthest, farthest), 0, mason.random.Range(-farthest, farthest)};
}

// Gems that grow out of the rock side by side, leaning apart.
void AddGems(Mason& mason, Vector3 middle, float height, const char* colour, float glow) {
  for (float yaw : {0.0f, 130.0f, 235.0f}) {
    const float size = height * mason.random.Range(0.6f, 1);
    const Rotation leaning = Rotation::Euler(0, yaw + mason.random.Range(-20, 20), 0) * Rotation::Euler(16, 0, 0);
    const Vector3 place = middle + leaning * Vector3{0, size * 0.5f, height * 0.4f};
    mason.solids.push_back(Solid::Gem({size * 0.4f, size, size * 0.4f}, 5)
                               .Placed(Matrix::Placed(place, leaning))
                               .Painted(Colour::FromHex(colour), glow)
                               .Facing(engine::up));
  }
}

void AddRubble(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(2, 6); i > 0; --i) {
    const float radius = mason.random.Range(0.12f, 0.4f);
    AddStone(mason, {radius, radius * 0.8f, radius * 1.2f}, middle + Aside(mason, 1.1f), mason.WallColour());
  }
}

void AddMineLitter(Mason& mason, Vector3 middle) {
  if (mason.random.Next(16) == 0) AddGems(mason, middle, 0.4f, "#FFC93C", 0.3f);
  AddRubble(mason, middle);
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

void AddBones(Mason& mason, Vector3 middle) {
  const Colour bone = Colour::FromHex("#B9AB8E");
  AddStone(mason, {0.2f, 0.19f, 0.22f}, middle + Vector3{0, 0.12f, 0}, bone);
  for (int i = 0; i < 4; ++i) {
    const Rotation turned = Rotation::Euler(90, mason.random.Range(0, 360), 0);
    mason.solids.push_back(Solid::Cylinder(0.05f, 0.05f, 0.55f, 5)
                               .Placed(Matrix::Placed(middle + Aside(mason, 0.5f) + engine::up * 0.05f, turned))
                               .Painted(bone)
                               .Facing(engine::up));
  }
}

void AddGraveLitter(Mason& mason, Vector3 middle) {
  if (mason.random.Next(5) == 0) return AddBones(mason, middle);
  AddSlabs(mason, middle);
}

// Roots creep apart from one place, each piece thinner than the last, and moss grows between them.
void AddRoots(Mason& mason, Vector3 middle) {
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

void AddMoss(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(1, 4); i > 0; --i) {
    const Vector3 radii{mason.random.Range(0.3f, 0.7f), 0.16f, mason.random.Range(0.3f, 0.5f)};
    AddStone(mason, radii, middle + Aside(mason, 0.8f), Colour::FromHex(i == 1 ? "#4C6B42" : "#5B7D48"));
  }
}

void AddMushrooms(Mason& mason, Vector3 middle) {
  for (int i = 0; i < 4; ++i) {
    const float size = mason.random.Range(0.1f, 0.24f);
    const Vector3 place = middle + Aside(mason, 0.6f) + engine::up * size;
    mason.solids.push_back(Solid::Cylinder(size * 1.2f, size * 0.3f, size * 0.8f, 7)
                               .Placed(Matrix::Placed(place, {}))
                               .Painted(Colour::FromHex("#8CFF6A"), 0.25f)
                               .Facing(engine::up));
  }
}

void AddSewerLitter(Mason& mason, Vector3 middle) {
  const int chance = mason.random.Next(5);
  if (chance == 0) return AddMushrooms(mason, middle);
  if (chance < 3) return AddMoss(mason, middle);
  AddRoots(mason, middle);
}

void AddSnow(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(3); i > 0; --i) {
    const float radius = mason.random.Range(0.4f, 0.8f);
    const Vector3 aside{mason.random.Range(-0.7f, 0.7f), -0.05f, mason.random.Range(-0.7f, 0.7f)};
    mason.solids.push_back(Solid::Ball({radius, 0.18f, radius * 0.8f})
                               .Placed(Matrix::Placed(middle + aside, {}))
                               .Painted(Colour::FromHex("#7D9DC4"))
                               .Facing(engine::up));
  }
}

void AddIceLitter(Mason& mason, Vector3 middle) {
  if (mason.random.Next(5) == 0) AddGems(mason, middle + Aside(mason, 0.5f), 0.55f, "#9CC8EE", 0.1f);
  AddSnow(mason, middle);
}

// Blades side by side, and now and then a flower among them.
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

void AddLitter(Mason& mason, config::LevelClass theme, Vector3 middle) {
  using enum config::LevelClass;
  if (theme == Catacomb) return AddGraveLitter(mason, middle);
  if (theme == Sewers) return AddSewerLitter(mason, middle);
  if (theme == IceCave) return AddIceLitter(mason, middle);
  if (theme == Plains) return AddGrass(mason, middle);
  AddMineLitter(mason, middle);
}

}  // namespace world
