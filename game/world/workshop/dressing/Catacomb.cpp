/*
 * Builds the catacomb theme's pieces from coloured sheets and solids. The table at the end hands
 * these functions to Dressing, which calls them with a mason. They share nothing but that mason:
 * each adds its shapes to it and draws from its random generator, so an extra draw changes
 * whatever is drawn after it. Sheets that overlap lie a few thousandths apart in height, and what
 * stands along a wall has negative z, since the wall is towards +z.
 */
#include "game/world/workshop/dressing/Kind.h"
#include "game/world/workshop/dressing/Trinkets.h"

// Catacombs: a worn carpet leads past the graves, some of which still get visitors.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

constexpr const char *carpet = "#4B4070", *border = "#A8946A", *brass = "#A98A55", *bone = "#C4B594";
constexpr float carpetWidth = 0.82f, borderWidth = 0.1f;

// A flat rectangle between two corners.
void AddSheet(Mason& mason, float left, float back, float right, float front, float height, Colour colour) {
  mason.AddSheet({{left, back}, {left, front}, {right, front}, {right, back}}, height, colour);
}

// Lays the carpet in lengths of 0.75, each with its own shade. Once less than 1 is left, the last
// length takes all of it, so no sliver remains: 2.0 becomes 0.75, 0.75 and 0.5.
void AddCarpet(Mason& mason, float from) {
  // The margin of 0.01 keeps a rounding error from adding a paper-thin length at the edge of the
  // cell.
  for (float z = from; z < Mason::Half - 0.01f;) {
    const float end = Mason::Half - z < 1 ? Mason::Half : z + 0.75f;
    AddSheet(mason, -carpetWidth, z, carpetWidth, end, onSlabs, Worn(mason, carpet, 0.9f, 1.1f));
    // The stripes run from 0.62 to 0.72 on both sides, which leaves 0.1 of carpet outside them.
    // They lie 0.006 higher, as two sheets at the same height would flicker.
    for (float side : {-1.0f, 1.0f}) {
      if (mason.random.Next(6) == 0) continue;  // worn away
      AddSheet(mason, side * (carpetWidth - 2 * borderWidth), z, side * (carpetWidth - borderWidth), end,
               onSlabs + 0.006f, Worn(mason, border, 0.75f, 1));
    }
    z = end;
  }
}

// Triangles that point to -z from a base on z = 0, where a carpet laid from the centre begins.
// Their bases are 0.24 wide and as far apart, so they touch: seven of them, from x = -0.82 to
// 0.86.
void AddFringe(Mason& mason) {
  for (float x = -carpetWidth + 0.12f; x < carpetWidth; x += 0.24f) {
    const float length = mason.random.Range(0.1f, 0.55f);
    mason.AddSheet({{x - 0.12f, 0}, {x + 0.12f, 0}, {x + mason.random.Range(-0.08f, 0.08f), -length}}, onSlabs,
                   Worn(mason, carpet, 0.8f, 1));
  }
}

// Smaller discs lie higher, in steps of 0.006, so each leaves a ring of the one below. The
// border's ring is 0.12 wide, from 0.94 to 1.06. The lowest disc fits between the carpet and its
// stripes, the second covers both.
void AddMedallion(Mason& mason) {
  AddDisc(mason, Dressing::CrossingReach + 0.22f, 8, onSlabs + 0.003f, Colour::FromHex(carpet) * 0.95f);
  AddDisc(mason, Dressing::CrossingReach + 0.06f, 8, onSlabs + 0.009f, Colour::FromHex(border) * 0.85f);
  AddDisc(mason, Dressing::CrossingReach - 0.06f, 8, onSlabs + 0.015f, Colour::FromHex(carpet) * 1.05f);
  AddDisc(mason, 0.42f, 4, onSlabs + 0.021f, Colour::FromHex(border));
  AddDisc(mason, 0.24f, 4, onSlabs + 0.027f, Colour::FromHex(carpet) * 0.8f);
}

// A slab in the floor. Its owner paid extra for a place near the path.
void AddGravestone(Mason& mason) {
  AddSheet(mason, -0.68f, -1.15f, 0.68f, 1.15f, onSlabs, mason.colours.trim * 0.72f);
  AddSheet(mason, -0.58f, -1.05f, 0.58f, 1.05f, onSlabs + 0.005f, mason.colours.floor[3]);
  mason.AddSheet({{0, -0.1f}, {-0.2f, 0.4f}, {0, 0.75f}, {0.2f, 0.4f}}, onSlabs + 0.01f, Colour::FromHex(brass) * 0.9f);
  // Three lines of an inscription, each centred and of a random width between 0.5 and 0.84.
  for (float z : {-0.35f, -0.55f, -0.75f}) {
    const float x = mason.random.Range(0.25f, 0.42f);
    AddSheet(mason, -x, z, x, z + 0.06f, onSlabs + 0.01f, mason.colours.gap * 1.2f);
  }
}

// A row along x, centred on `middle`, whose height is that of the surface the candles stand on.
void AddCandles(Mason& mason, Vector3 middle, int count) {
  for (int i = 0; i < count; ++i) {
    const float length = mason.random.Range(0.1f, 0.3f),
                aside = static_cast<float>(i) - 0.5f * static_cast<float>(count - 1);
    // Three candles get -0.2, 0 and 0.2, two get -0.1 and 0.1. A little randomness in z keeps the
    // row from looking ruled.
    const Vector3 place = middle + Vector3{0.2f * aside, 0, mason.random.Range(-0.08f, 0.08f)};
    mason.Put(Solid::Cylinder(0.14f, 0.1f, 0.04f, 6), place + engine::up * 0.02f, Colour::FromHex("#B9A988"));
    mason.Put(Solid::Cylinder(0.08f, 0.07f, length, 5), place + engine::up * (length / 2), Colour::FromHex("#D9C9A8"));
    mason.Put(Solid::Gem({0.075f, 0.19f, 0.075f}, 5, -0.35f), place + engine::up * (length + 0.18f),
              Colour::FromHex("#FFA53A"), 2.4f);
  }
}

// With a yaw of 0 it looks towards -z, away from a wall. Only the eye sockets are turned, the head
// is almost round.
void AddSkull(Mason& mason, Vector3 place, float yaw) {
  const Rotation turned = Rotation::Euler(0, yaw, 0);
  AddStone(mason, {0.17f, 0.16f, 0.19f}, place + engine::up * 0.13f, Worn(mason, bone, 0.85f, 1));
  for (float side : {-0.07f, 0.07f})
    mason.Put(Solid::Gem({0.05f, 0.05f, 0.03f}, 4, 0), place + turned * Vector3{side, 0.15f, -0.17f},
              Colour::FromHex("#2A1838"), 0, turned);
}

// Tilted with age. `foot` is the middle of its base.
void AddHeadstone(Mason& mason, Vector3 foot, float height, Rotation turned) {
  const Rotation leaning = turned * Rotation::Euler(mason.random.Range(-12, 4), 0, mason.random.Range(-8, 8));
  mason.Put(Solid::Box({0.56f, height, 0.16f}, 0.05f, {0.72f, 1}), foot + engine::up * (height / 2),
            mason.colours.trim * 0.85f, 0, leaning);
  // The ornament is turned with the stone and sits 0.1 in front of its middle plane, just proud of
  // the face at 0.08.
  mason.Put(Solid::Gem({0.09f, 0.15f, 0.04f}, 4, 0), foot + leaning * Vector3{0, height * 0.6f, -0.1f},
            Colour::FromHex(brass), 0, leaning);
}

void AddCryptStore(Mason& mason) {
  switch (mason.random.Next(3)) {
    case 0:  // two who also wanted to be near the path
      for (float x : {-0.4f, 0.4f}) AddHeadstone(mason, {x, 0, -0.42f}, mason.random.Range(0.65f, 0.95f), {});
      return AddCandles(mason, {-0.4f, 0, -0.64f}, 2);
    case 1:  // a shelf for candles
      // The shelf is 0.3 high and centred at 0.15, so its top is at 0.3, where both groups of
      // candles start.
      mason.Put(Solid::Box({1.5f, 0.3f, 0.42f}, 0.04f), {0, 0.15f, -0.45f}, mason.colours.trim * 0.8f);
      AddCandles(mason, {-0.42f, 0.3f, -0.45f}, 3);
      return AddCandles(mason, {0.3f, 0.3f, -0.45f}, 3);
    default:
      // Three skulls on the floor and a fourth on top of them, with two candles to their right.
      for (const Vector3 place :
           {Vector3{-0.34f, 0, -0.45f}, {0, 0, -0.5f}, {0.34f, 0, -0.45f}, {-0.14f, 0.24f, -0.47f}})
        AddSkull(mason, place, mason.random.Range(-30, 30));
      AddCandles(mason, {0.72f, 0, -0.5f}, 2);
  }
}

// On top of the walls

// Loose, broken slabs.
void AddSlabs(Mason& mason, Vector3 middle) {
  // The number is drawn once, before the first slab: none, one or two.
  for (int i = mason.random.Next(3); i > 0; --i) {
    const Vector3 size{mason.random.Range(0.7f, 1.3f), 0.24f, mason.random.Range(0.5f, 0.9f)};
    mason.Put(Solid::Box(size, 0), middle + Aside(mason, 0.7f) + engine::up * 0.06f, mason.WallColour() * 0.9f, 0,
              Rotation::Euler(mason.random.Range(-9, 9), mason.random.Range(0, 360), mason.random.Range(-9, 9)));
  }
}

void AddBones(Mason& mason, Vector3 middle) {
  AddSkull(mason, middle, mason.random.Range(0, 360));
  for (int i = 0; i < 4; ++i)
    mason.Put(Solid::Cylinder(0.05f, 0.05f, 0.55f, 5), middle + Aside(mason, 0.5f) + engine::up * 0.05f,
              Worn(mason, bone, 0.85f, 1), 0, Rotation::Euler(90, mason.random.Range(0, 360), 0));
}

// A grave with a headstone.
void AddGrave(Mason& mason, Vector3 middle, bool isVisited) {
  // A quarter turn, then up to 8 degrees more, so graves line up roughly with the walls but not
  // exactly.
  const Rotation turned = Rotation::Euler(0, 90.0f * static_cast<float>(mason.random.Next(4)), 0) *
                          Rotation::Euler(0, mason.random.Range(-8, 8), 0);
  // Takes places in the grave's own directions, where +z leads to the headstone.
  const auto add = [&](const Solid& solid, Vector3 place, Colour colour) {
    mason.Put(solid, middle + turned * place, colour, 0, turned);
  };
  add(Solid::Box({1.1f, 0.2f, 1.9f}, 0.04f), {0, 0.06f, 0}, mason.colours.trim * 0.72f);
  add(Solid::Box({0.86f, 0.16f, 1.64f}, 0.05f), {0, 0.2f, 0}, mason.WallColour());
  add(Solid::Gem({0.16f, 0.05f, 0.3f}, 4, 0), {0, 0.29f, 0.2f}, Colour::FromHex(brass));
  // The slab ends at 0.95, so the headstone stands right behind it, with its ornament towards the
  // grave.
  AddHeadstone(mason, middle + turned * Vector3{0, 0, 1.02f}, 0.68f, turned);
  // The upper block is 0.16 high around 0.2, so its top is at 0.28, where the candles stand.
  if (isVisited) AddCandles(mason, middle + turned * Vector3{0, 0.28f, -0.5f}, 3);
}

void AddSkulls(Mason& mason, Vector3 middle) {
  const float yaw = mason.random.Range(0, 360);
  const Rotation turned = Rotation::Euler(0, yaw, 0);
  constexpr Vector3 places[] = {
      {-0.36f, 0, 0}, {0, 0, 0.05f}, {0.36f, 0, 0}, {-0.18f, 0.24f, 0.06f}, {0.18f, 0.24f, 0.02f}};
  // The heap turns as a whole, and each skull looks up to 25 degrees past that. The upper two rest
  // over the gaps between the lower three.
  for (Vector3 place : places) AddSkull(mason, middle + turned * place, yaw + mason.random.Range(-25, 25));
}

// Of ten equal chances, three give a grave, and one of those has candles. One gives a heap of
// skulls, two give bones, and the other four broken slabs with rubble.
void AddCryptLitter(Mason& mason, Vector3 middle) {
  const int chance = mason.random.Next(10);
  if (chance < 3) return AddGrave(mason, middle, chance == 0);
  if (chance == 3) return AddSkulls(mason, middle);
  if (chance < 6) return AddBones(mason, middle);
  AddSlabs(mason, middle);
  AddRubble(mason, middle);
}

void AddSmallLitter(Mason& mason, Vector3 middle) {
  (mason.random.Next(2) == 0 ? AddBones : AddRubble)(mason, middle);
}

}  // namespace

// Designated initializers have to keep the order in which Kind declares its members.
const Dressing::Kind Dressing::Kind::catacomb = {.way = AddCarpet,
                                                 .crossing = AddMedallion,
                                                 .end = AddFringe,
                                                 .patch = AddGravestone,
                                                 .drift = AddPebbles,
                                                 .store = AddCryptStore,
                                                 .litter = AddCryptLitter,
                                                 .besideFire = AddSmallLitter};

}  // namespace world
