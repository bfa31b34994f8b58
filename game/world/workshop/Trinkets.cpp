/*
 * Lays small things for a mason: stones, beams, gems, candles, skulls, plants, snow and pipes.
 * Each function appends solids to the list of the mason it is given and draws sizes, places and
 * shades from that mason's random numbers, so the order of calls shapes the result. A pipe alone
 * draws nothing. AddStone also serves rubble, skulls and moss, and Aside scatters things around a
 * middle.
 */
#include "game/world/workshop/Trinkets.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

// The place is the centre of the stone, not its foot: half of it sinks into the ground unless the
// caller lifts it, as AddSkull does.
void AddStone(Mason& mason, Vector3 radii, Vector3 place, Colour colour) {
  const Rotation turned = Rotation::Euler(mason.random.Range(-12, 12), mason.random.Range(0, 360), 0);
  mason.solids.push_back(
      Solid::Ball(radii, false).Placed(Matrix::Placed(place, turned)).Painted(colour).Facing(engine::up));
}

// Covers a square, not a circle, so a corner can be 1.4 times as far away. The height stays 0.
Vector3 Aside(Mason& mason, float farthest) {
  return {mason.random.Range(-farthest, farthest), 0, mason.random.Range(-farthest, farthest)};
}

void AddRubble(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(2, 6); i > 0; --i) {
    const float radius = mason.random.Range(0.12f, 0.4f);
    AddStone(mason, {radius, radius * 0.8f, radius * 1.2f}, middle + Aside(mason, 1.1f), mason.WallColour());
  }
}

// The place is under the beam: raising it by half its height makes it rest there. With a height of
// 0.3 the centre lies at 0.15.
void AddBeam(Mason& mason, Vector3 size, Vector3 place, float yaw) {
  mason.solids.push_back(Solid::Box(size, 0.02f)
                             .Placed(Matrix::Placed(place + engine::up * (size.y / 2), Rotation::Euler(0, yaw, 0)))
                             .Painted(Colour::FromHex("#6B4B38") * mason.random.Range(0.8f, 1.1f))
                             .Facing(engine::up));
}

void AddGems(Mason& mason, Vector3 middle, float height, const char* colour, float glow) {
  // The directions are at least 105 degrees apart, so even with 20 degrees of chance on both sides
  // two gems keep 65 between them.
  for (float yaw : {0.0f, 130.0f, 235.0f}) {
    const float size = height * mason.random.Range(0.6f, 1);
    // The right factor works first: the gem leans by 16 degrees and is then turned about the
    // upright axis, which makes each lean away from the middle.
    const Rotation leaning = Rotation::Euler(0, yaw + mason.random.Range(-20, 20), 0) * Rotation::Euler(16, 0, 0);
    const Vector3 place = middle + leaning * Vector3{0, size * 0.5f, height * 0.4f};
    mason.solids.push_back(Solid::Gem({size * 0.4f, size, size * 0.4f}, 5)
                               .Placed(Matrix::Placed(place, leaning))
                               .Painted(Colour::FromHex(colour), glow)
                               .Facing(engine::up));
  }
}

void AddCandles(Mason& mason, Vector3 middle, int count) {
  for (int i = 0; i < count; ++i) {
    const float length = mason.random.Range(0.1f, 0.3f),
                aside = static_cast<float>(i) - 0.5f * static_cast<float>(count - 1);
    const Vector3 place = middle + Vector3{0.2f * aside, 0, mason.random.Range(-0.08f, 0.08f)};
    const auto add = [&](Solid solid, float above, const char* colour, float glow) {
      mason.solids.push_back(solid.Placed(Matrix::Placed(place + engine::up * above, {}))
                                 .Painted(Colour::FromHex(colour), glow)
                                 .Facing(engine::up));
    };
    // From the foot up: the dish rests on the place, the candle stands at its centre, and the
    // flame follows the candle's length. The flame alone glows.
    add(Solid::Cylinder(0.14f, 0.1f, 0.04f, 6), 0.02f, "#B9A988", 0);
    add(Solid::Cylinder(0.08f, 0.07f, length, 5), length / 2, "#D9C9A8", 0);
    add(Solid::Gem({0.075f, 0.19f, 0.075f}, 5, -0.35f), length + 0.18f, "#FFA53A", 2.4f);
  }
}

void AddSkull(Mason& mason, Vector3 place, float yaw) {
  const Colour bone = Colour::FromHex("#C4B594") * mason.random.Range(0.85f, 1);
  const Rotation turned = Rotation::Euler(0, yaw, 0);
  // AddStone turns the head by chance, so the yaw shows only in the two dark boxes. At yaw 0 they
  // look towards -z.
  AddStone(mason, {0.17f, 0.16f, 0.19f}, place + engine::up * 0.13f, bone);
  for (float side : {-0.07f, 0.07f}) {
    mason.solids.push_back(Solid::Box({0.07f, 0.07f, 0.04f}, 0)
                               .Placed(Matrix::Placed(place + turned * Vector3{side, 0.15f, -0.17f}, turned))
                               .Painted(Colour::FromHex("#2A1838")));
  }
}

void AddMushrooms(Mason& mason, Vector3 middle) {
  for (int i = 0; i < 4; ++i) {
    const float size = mason.random.Range(0.1f, 0.24f);
    // The bigger, the higher: one of size 0.2 reaches from 0.12 to 0.28 above the place.
    const Vector3 place = middle + Aside(mason, 0.6f) + engine::up * size;
    mason.solids.push_back(Solid::Cylinder(size * 1.2f, size * 0.3f, size * 0.8f, 7)
                               .Placed(Matrix::Placed(place, {}))
                               .Painted(Colour::FromHex("#8CFF6A"), 0.25f)
                               .Facing(engine::up));
  }
}

void AddMoss(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(1, 4); i > 0; --i) {
    const Vector3 radii{mason.random.Range(0.3f, 0.7f), 0.16f, mason.random.Range(0.3f, 0.5f)};
    // Counting down ends at 1, so the last patch, and it alone, gets the darker green.
    AddStone(mason, radii, middle + Aside(mason, 0.8f), Colour::FromHex(i == 1 ? "#4C6B42" : "#5B7D48"));
  }
}

void AddSnow(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(3); i > 0; --i) {
    const float radius = mason.random.Range(0.4f, 0.8f);
    // With the centre 0.05 deep, 0.13 of the 0.18 rises above the middle.
    const Vector3 aside{mason.random.Range(-0.7f, 0.7f), -0.05f, mason.random.Range(-0.7f, 0.7f)};
    mason.solids.push_back(Solid::Ball({radius, 0.18f, radius * 0.8f})
                               .Placed(Matrix::Placed(middle + aside, {}))
                               .Painted(Colour::FromHex("#7D9DC4"))
                               .Facing(engine::up));
  }
}

void AddPipe(Mason& mason, Vector3 middle, float radius, float length, float yaw) {
  // The first turn to work lays the cylinder down, the second points it along the yaw.
  const Rotation turned = Rotation::Euler(0, yaw, 0) * Rotation::Euler(90, 0, 0);
  const auto add = [&](float thickness, float size, float along, const char* colour) {
    mason.solids.push_back(
        Solid::Cylinder(thickness, thickness, size, 8)
            .Placed(Matrix::Placed(middle + turned * engine::up * along + engine::up * (radius * 0.8f), turned))
            .Painted(Colour::FromHex(colour)));
  };
  add(radius, length, 0, "#4B6468");
  // Three rings, one in the middle and one near each end, a little thicker than the pipe.
  for (float along : {-0.47f, 0.0f, 0.47f}) add(radius * 1.24f, 0.14f, along * length, "#5F7479");
  // A thin dark disc just beyond the end, which then looks open. The other end has none.
  add(radius * 0.8f, 0.02f, length * 0.52f, "#12201F");
}

}  // namespace world
