/*
 * Builds the loose things that lie around a point on the ground, by pushing painted solids onto
 * the mason's list. AddLitter chooses by kind of location and by size, and the chosen adder mostly
 * rolls again for what it lays. The chance comes from the mason's own random source, so a draw
 * added or taken away changes what is drawn after it. Turns multiply from right to left: a piece's
 * own turn comes first, then that of the whole group.
 */
#include "game/world/workshop/Litter.h"

#include "game/world/workshop/Trinkets.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

void AddTimber(Mason& mason, Vector3 middle) {
  constexpr engine::Vector2 beams[] = {{-0.36f, 0}, {0, 0}, {0.36f, 0}, {-0.18f, 0.26f}, {0.18f, 0.26f}};
  const float yaw = mason.random.Range(0, 180);
  for (const auto [aside, above] : beams) {
    const Vector3 place = middle + Rotation::Euler(0, yaw, 0) * Vector3{aside, above, 0};
    AddBeam(mason, {0.3f, 0.26f, mason.random.Range(1.7f, 2.3f)}, place, yaw + mason.random.Range(-4, 4));
  }
}

// It fell over, with all that was in it, and has sunk in since.
void AddCart(Mason& mason, Vector3 middle) {
  // The roll comes first, then the turn about the upright axis. In the other order the cart would
  // fall towards the same side of the world each time.
  const Rotation turned = Rotation::Euler(0, mason.random.Range(0, 360), 0) * Rotation::Euler(0, 0, 68);
  // Places are given in the frame of the upright cart, with the middle of its body as origin.
  // Rolled by 68 degrees, the 0.64 by 0.5 body reaches about 0.39 below that origin, which is only
  // 0.2 above the ground point, so some 0.19 of it is sunk.
  const auto add = [&](Solid solid, Vector3 place, Rotation own, const char* colour) {
    mason.solids.push_back(solid.Placed(Matrix::Placed(middle + engine::up * 0.2f + turned * place, turned * own))
                               .Painted(Colour::FromHex(colour)));
  };
  add(Solid::Box({0.64f, 0.5f, 1}, 0.03f, {1.25f, 1.15f}), {}, {}, "#6B4B38");
  add(Solid::Box({0.84f, 0.07f, 1.18f}, 0.02f), {0, 0.25f, 0}, {}, "#4A5370");
  // A thin dark plate passes for the inside, so the body needs no hollow. Its top at 0.295 is just
  // above that of the rim at 0.285; any lower and the rim's box would cover it.
  add(Solid::Box({0.68f, 0.02f, 1.02f}, 0), {0, 0.285f, 0}, {}, "#2B2430");
  for (float z : {-0.3f, 0.3f})
    add(Solid::Cylinder(0.16f, 0.16f, 0.07f, 8), {0.34f, -0.3f, z}, Rotation::Euler(0, 0, 90), "#4A5370");
  // Half a unit beyond the body's top, which is at 0.25. Only x and z are used for the spilled
  // stones, because at this point's own height they would hang in the air.
  const Vector3 mouth = turned * Vector3{0, 0.75f, 0};
  for (int i = 0; i < 4; ++i) {
    const float radius = mason.random.Range(0.1f, 0.2f);
    AddStone(mason, {radius, radius, radius}, middle + Vector3{mouth.x, 0.08f, mouth.z} + Aside(mason, 0.4f),
             i % 2 == 0 ? Colour::FromHex("#D9A02E") : mason.WallColour());
  }
}

// Of twelve rolls, 0 gives the cart, 1 and 2 timber, 3 and 4 gems, and 5 to 11 rubble alone. The
// gems don't return, so they get rubble as well.
void AddMineLitter(Mason& mason, Vector3 middle) {
  const int chance = mason.random.Next(12);
  if (chance == 0) return AddCart(mason, middle);
  if (chance < 3) return AddTimber(mason, middle);
  if (chance < 5) AddGems(mason, middle + Aside(mason, 0.7f), 0.4f, "#FFC93C", 0.3f);
  AddRubble(mason, middle);
}

// Broken slabs that nobody has laid.
void AddSlabs(Mason& mason, Vector3 middle) {
  // The roll may be 0, and then no slab is laid at all.
  for (int i = mason.random.Next(3); i > 0; --i) {
    const Vector3 size{mason.random.Range(0.7f, 1.3f), 0.24f, mason.random.Range(0.5f, 0.9f)};
    const Rotation turned =
        Rotation::Euler(mason.random.Range(-9, 9), mason.random.Range(0, 360), mason.random.Range(-9, 9));
    // The centre is 0.06 up and the slab 0.24 thick, so a level one has a quarter of its thickness
    // below the ground.
    const Vector3 place = middle + Vector3{mason.random.Range(-0.7f, 0.7f), 0.06f, mason.random.Range(-0.7f, 0.7f)};
    mason.solids.push_back(
        Solid::Box(size, 0).Placed(Matrix::Placed(place, turned)).Painted(mason.WallColour() * 0.9f));
  }
}

// One rounded stone for the skull and four long bones around it. The bones are cylinders tipped by
// 90 degrees to lie flat, and raised by their radius of 0.05 so that they rest on the ground.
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

// A stone with a mound before it. Some are still visited.
void AddGrave(Mason& mason, Vector3 middle, bool isVisited) {
  // A quarter turn by chance keeps the grave roughly in line with the grid, and up to 8 degrees
  // more keep it from looking measured.
  const Rotation turned = Rotation::Euler(0, 90.0f * static_cast<float>(mason.random.Next(4)), 0) *
                          Rotation::Euler(0, mason.random.Range(-8, 8), 0);
  const auto add = [&](Solid solid, Vector3 place, Rotation own, Colour colour) {
    mason.solids.push_back(solid.Placed(Matrix::Placed(middle + turned * place, turned * own)).Painted(colour));
  };
  add(Solid::Box({1.1f, 0.2f, 1.9f}, 0.04f), {0, 0.06f, 0}, {}, mason.colours.trim * 0.72f);
  add(Solid::Box({0.86f, 0.16f, 1.64f}, 0.05f), {0, 0.2f, 0}, {}, mason.WallColour());
  add(Solid::Gem({0.16f, 0.05f, 0.3f}, 4, 0), {0, 0.29f, 0.2f}, {}, Colour::FromHex("#A98A55"));
  add(Solid::Box({0.8f, 0.62f, 0.18f}, 0.05f, {0.7f, 1}), {0, 0.34f, 1.02f},
      Rotation::Euler(mason.random.Range(-10, 6), 0, mason.random.Range(-7, 7)), mason.colours.trim * 0.8f);
  // The mound is 0.16 high around 0.2, so its top is at 0.28, where the candles stand. They are at
  // the end away from the headstone.
  if (isVisited) AddCandles(mason, middle + turned * Vector3{0, 0.28f, -0.5f}, 3);
}

// Three skulls below and two over the gaps. They share one yaw, so that they look roughly the same
// way, each up to 25 degrees off.
void AddSkulls(Mason& mason, Vector3 middle) {
  const float yaw = mason.random.Range(0, 360);
  const Rotation turned = Rotation::Euler(0, yaw, 0);
  constexpr Vector3 places[] = {
      {-0.36f, 0, 0}, {0, 0, 0.05f}, {0.36f, 0, 0}, {-0.18f, 0.24f, 0.06f}, {0.18f, 0.24f, 0.02f}};
  for (Vector3 place : places) AddSkull(mason, middle + turned * place, yaw + mason.random.Range(-25, 25));
}

// Of ten rolls, 0 is a visited grave, 1 and 2 graves without candles, 3 skulls, 4 and 5 bones, and
// 6 to 9 slabs. Rubble goes with the slabs, so the place isn't bare when their number comes out as
// none.
void AddGraveLitter(Mason& mason, Vector3 middle) {
  const int chance = mason.random.Next(10);
  if (chance < 3) return AddGrave(mason, middle, chance == 0);
  if (chance == 3) return AddSkulls(mason, middle);
  if (chance < 6) return AddBones(mason, middle);
  AddSlabs(mason, middle);
  AddRubble(mason, middle);
}

// Roots creep apart from one place, each piece thinner than the last, and moss grows between them.
void AddRoots(Mason& mason, Vector3 middle) {
  for (int root = mason.random.Next(2, 5); root > 0; --root) {
    float yaw = mason.random.Range(0, 360), thickness = 0.17f;
    Vector3 place = middle;
    for (int piece = 0; piece < 3; ++piece) {
      constexpr float length = 0.45f, sinking = 8;
      // A cylinder stands upright by itself: 90 degrees lay it down, and 8 more let it dip. Each
      // piece ends about 0.06 deeper than it began, so the root vanishes into the ground.
      const Rotation turned = Rotation::Euler(90 + sinking, yaw, 0);
      const Vector3 way = turned * engine::up * length;
      // The piece is 1.15 times as long as the step, so that neighbours overlap where the root
      // bends. Its far radius is the near radius of the next: 0.17, 0.11, 0.07.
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

// Of eight rolls, 0 is a pipe, 1 to 5 moss, and 6 and 7 roots with rubble. Rolls 1 and 2 put
// mushrooms there first and then go on to the moss.
void AddSewerLitter(Mason& mason, Vector3 middle) {
  const int chance = mason.random.Next(8);
  if (chance == 0) return AddPipe(mason, middle, 0.34f, 2, mason.random.Range(0, 360));
  if (chance < 3) AddMushrooms(mason, middle + Aside(mason, 0.6f));
  if (chance < 6) return AddMoss(mason, middle);
  AddRoots(mason, middle);
  AddRubble(mason, middle);
}

// Snow comes with every roll. Of eight, 0 adds bright gems, 1 and 2 pale ones, 5 to 7 rubble, and
// 3 and 4 leave the snow alone.
void AddIceLitter(Mason& mason, Vector3 middle) {
  const int chance = mason.random.Next(8);
  if (chance == 0) AddGems(mason, middle + Aside(mason, 0.5f), 0.42f, "#46E0FF", 0.7f);
  if (chance == 1 || chance == 2) AddGems(mason, middle + Aside(mason, 0.5f), 0.55f, "#9CC8EE", 0.1f);
  AddSnow(mason, middle);
  if (chance > 4) AddRubble(mason, middle);
}

// Half of the small places in the catacomb get bones; the other half fall through to the rubble,
// as the mine does.
void AddSmallLitter(Mason& mason, config::LevelClass theme, Vector3 middle) {
  using enum config::LevelClass;
  if (theme == Catacomb && mason.random.Next(2) == 0) return AddBones(mason, middle + Aside(mason, 0.5f));
  if (theme == Sewers) return AddMoss(mason, middle);
  if (theme == IceCave) return AddSnow(mason, middle);
  AddRubble(mason, middle);
}

// Blades side by side, and now and then a flower among them.
void AddGrass(Mason& mason, Vector3 middle) {
  for (int tuft = mason.random.Next(1, 5); tuft > 0; --tuft) {
    const Vector3 place = middle + Aside(mason, 1.2f);
    // Drawn once for a tuft, so that its three blades match.
    const Colour colour = mason.FloorColour() * 1.3f;
    for (float yaw : {0.0f, 125.0f, 240.0f}) {
      const Rotation leaning = Rotation::Euler(0, yaw + mason.random.Range(-30, 30), 0) * Rotation::Euler(20, 0, 0);
      const float length = mason.random.Range(0.2f, 0.42f);
      // The blade is centred half its length along its leaning axis, which keeps its foot at the
      // tuft's place whatever its length.
      mason.solids.push_back(Solid::Cylinder(0.055f, 0, length, 3)
                                 .Placed(Matrix::Placed(place + leaning * engine::up * (length / 2), leaning))
                                 .Painted(colour)
                                 .Facing(engine::up));
    }
    // One tuft in seven goes on to get a flower. At 0.38 it sits near the tips of the longest
    // blades, which reach 0.42 times the cosine of 20 degrees, about 0.39.
    if (mason.random.Next(7) > 0) continue;
    const char* const petals[] = {"#F4E9D2", "#F0C24A", "#B58CE0"};
    mason.solids.push_back(Solid::Gem({0.1f, 0.07f, 0.1f}, 5)
                               .Placed(Matrix::Placed(place + engine::up * 0.38f, {}))
                               .Painted(Colour::FromHex(petals[mason.random.Next(3)]), 0.15f)
                               .Facing(engine::up));
  }
}

}  // namespace

// The plains are asked first, so they get grass whether the place is small or not. A kind of
// location that isn't named here gets the litter of the mine.
void AddLitter(Mason& mason, config::LevelClass theme, Vector3 middle, bool isSmall) {
  using enum config::LevelClass;
  if (theme == Plains) return AddGrass(mason, middle);
  if (isSmall) return AddSmallLitter(mason, theme, middle);
  if (theme == Catacomb) return AddGraveLitter(mason, middle);
  if (theme == Sewers) return AddSewerLitter(mason, middle);
  if (theme == IceCave) return AddIceLitter(mason, middle);
  AddMineLitter(mason, middle);
}

}  // namespace world
