/*
 * Builds the mineshaft theme's pieces: track for the floor, and timber, rock, tools and a tipped
 * cart beside it or on the walls. Small helpers for a sleeper, rail, beam, lantern or heap are
 * combined by larger functions, which the table at the end offers to Dressing. They all add to the
 * mason they are given and draw from its random generator, so the order of the draws matters.
 */
#include "game/world/workshop/dressing/Kind.h"
#include "game/world/workshop/dressing/Trinkets.h"

// Mineshaft: rails run through the mine, and everything beside them is still where somebody last needed it.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

// From the middle of the track to each rail, so the rails are 0.92 apart.
constexpr float gauge = 0.46f;
constexpr const char *steel = "#7C889C", *iron = "#4A5370", *wood = "#6B4B38", *gold = "#B98A34", *ore = "#FFC93C";

void AddSleeper(Mason& mason, float z) {
  AddBar(mason, {mason.random.Range(1.3f, 1.55f), 0.1f, 0.23f}, {mason.random.Range(-0.06f, 0.06f), onSlabs - 0.05f, z},
         Worn(mason, "#5F4637", 0.85f, 1.1f), mason.random.Range(-5, 5));
}

// `to` has to be greater than `from`, as the difference is the rail's length. Its underside is
// 0.03 below onSlabs, so it sinks into the sleepers rather than hover over them.
void AddRail(Mason& mason, float x, float from, float to) {
  mason.Put(Solid::Box({0.09f, 0.1f, to - from}, 0), {x, onSlabs + 0.02f, (from + to) / 2},
            Worn(mason, steel, 0.88f, 1.06f));
}

void AddRails(Mason& mason, float from) {
  constexpr float distance = 0.5f;
  // Counts back from the edge of the cell, starting half a distance away from it. The track next
  // door does the same, so the sleepers stay 0.5 apart across the border, whatever `from` is.
  for (float z = Mason::Half - distance / 2; z > from; z -= distance) {
    if (mason.random.Next(9) > 0) AddSleeper(mason, z);  // the missing ones were needed elsewhere
  }
  for (float x : {-gauge, gauge}) AddRail(mason, x, from, Mason::Half);
}

void AddTurntable(Mason& mason) {
  AddDisc(mason, Dressing::CrossingReach + 0.1f, 12, onSlabs - 0.005f, mason.colours.trim * 0.8f);
  AddDisc(mason, Dressing::CrossingReach - 0.04f, 12, onSlabs, Colour::FromHex("#39415A") * 0.85f);
  // At 0.84 the middle of a rail is 0.958 from the centre, which just fits the inner disc with its
  // radius of 0.96.
  for (float x : {-gauge, gauge}) AddRail(mason, x, -0.84f, 0.84f);
  AddDisc(mason, 0.2f, 6, onSlabs + 0.01f, Colour::FromHex("#B98A34"));
}

// `place` is the middle of its underside, so a beam can be stacked by adding the height of the one
// below.
void AddBeam(Mason& mason, Vector3 size, Vector3 place, float yaw) {
  mason.Put(Solid::Box(size, 0), place + engine::up * (size.y / 2), Worn(mason, wood, 0.8f, 1.1f), 0,
            Rotation::Euler(0, yaw, 0));
}

void AddBuffer(Mason& mason) {
  AddBeam(mason, {1.6f, 0.12f, 0.24f}, {0, onSlabs - 0.02f, -0.08f}, 0);
}

// In the open

// Somebody fell into this hole. Somebody else had planks.
void AddPlanks(Mason& mason) {
  AddPuddle(mason, 0.75f, mason.colours.gap);
  // The planks are 0.29 wide and 0.32 apart, which leaves narrow gaps. One in six is missing and
  // shows the hole. At 1.5 or more they are long enough to span it.
  for (float x : {-0.62f, -0.3f, 0.02f, 0.34f, 0.66f}) {
    if (mason.random.Next(6) == 0) continue;
    AddBeam(mason, {0.29f, 0.05f, mason.random.Range(1.5f, 1.9f)}, {x, onSlabs, mason.random.Range(-0.1f, 0.1f)},
            mason.random.Range(-4, 4));
  }
}

// Plain rock, with the occasional piece that made the digging worthwhile.
Colour RockColour(Mason& mason) {
  return mason.random.Next(24) == 0 ? Colour::FromHex(gold) : mason.WallColour();
}

// It fell off a cart.
void AddGravel(Mason& mason) {
  for (int i = mason.random.Next(9, 16); i > 0; --i) {
    const float size = mason.random.Range(0.06f, 0.27f);
    AddStone(mason, {size, size * 0.8f, size}, Aside(mason, 0.85f) + engine::up * onSlabs, RockColour(mason));
  }
}

// The remains of an old track.
void AddOldRails(Mason& mason) {
  for (float z : {-1.0f, -0.5f, 0.0f, 0.5f, 1.0f}) {
    if (mason.random.Next(4) > 0) AddSleeper(mason, z);
  }
  // The rails are broken off at opposite ends: the left one is whole at -1.2, the right one at
  // 1.2. The ranges keep both at least 1 long.
  AddRail(mason, -gauge, -1.2f, mason.random.Range(-0.2f, 0.8f));
  AddRail(mason, gauge, mason.random.Range(-0.9f, 0.1f), 1.2f);
}

// Two chances in five for gravel, one for old rails, two for planks.
void AddPatch(Mason& mason) {
  const int chance = mason.random.Next(5);
  if (chance < 2) return AddGravel(mason);
  if (chance == 2) return AddOldRails(mason);
  AddPlanks(mason);
}

// Along walls and elsewhere

void AddLantern(Mason& mason, Vector3 place) {
  mason.Put(Solid::Cylinder(0.15f, 0.13f, 0.08f, 6), place + engine::up * 0.04f, Colour::FromHex(iron));
  mason.Put(Solid::Gem({0.11f, 0.15f, 0.11f}, 6, 0), place + engine::up * 0.2f, Colour::FromHex("#FFC65A"), 2.2f);
  mason.Put(Solid::Cylinder(0.15f, 0.03f, 0.12f, 6), place + engine::up * 0.38f, Colour::FromHex(iron));
}

// Rock that wasn't worth carting away: large pieces in the middle, small ones around them.
void AddSpoil(Mason& mason, Vector3 middle, Vector2 reach, float largest) {
  constexpr int pieces = 7;
  for (int i = 0; i < pieces; ++i) {
    // From 0 for the first piece to 6/7 for the last, while the size shrinks to 40%: from 0.5 to
    // 0.2, for example.
    const float out = static_cast<float>(i) / pieces, size = largest * (1 - 0.7f * out);
    // Steps of 137.5 degrees, the golden angle, spread the pieces evenly without lining them up in
    // rows.
    const Vector3 way = Rotation::Euler(0, 137.5f * static_cast<float>(i), 0) * engine::forward * out;
    AddStone(mason, {size, size * 0.8f, size * 1.1f}, middle + Vector3{way.x * reach.x, size * 0.2f, way.z * reach.y},
             RockColour(mason));
  }
}

void AddRope(Mason& mason, Vector3 place) {
  // Pairs of radius and height: two coils on the ground, one inside the other, and a third on top.
  // A ring stands upright by itself, so each is turned by 90 degrees to lie flat.
  for (const auto [radius, height] : {Vector2{0.3f, 0.07f}, {0.18f, 0.07f}, {0.25f, 0.18f}})
    mason.Put(Solid::Ring(radius, 0.07f, 8, 4), place + engine::up * height, Worn(mason, "#7F6647", 0.85f, 1), 0,
              Rotation::Euler(90, 0, 0));
}

// A cart wheel that leans against the wall.
void AddWheel(Mason& mason, Vector3 place) {
  const Rotation leaning = Rotation::Euler(16, 0, 0);
  mason.Put(Solid::Ring(0.34f, 0.06f, 9, 4), place, Colour::FromHex("#5A6480"), 0, leaning);
  for (float turn : {20.0f, 110.0f})
    mason.Put(Solid::Box({0.62f, 0.09f, 0.05f}, 0), place, Colour::FromHex(wood), 0,
              leaning * Rotation::Euler(0, 0, turn));
}

void AddMineStore(Mason& mason) {
  switch (mason.random.Next(5)) {
    case 0:  // beams that nobody has put up yet
      // Each pair is z and height. The third beam lies over the gap between the other two, at
      // their height of 0.22, and the lantern stands on top of it at 0.44.
      for (const auto [z, y] : {Vector2(-0.38f, 0), Vector2(-0.68f, 0), Vector2(-0.53f, 0.22f)})
        AddBeam(mason, {mason.random.Range(1.25f, 1.5f), 0.22f, 0.27f}, {0, y, z}, mason.random.Range(-2, 2));
      return AddLantern(mason, {0.2f, 0.44f, -0.53f});
    case 1:  // today's haul
      for (const Vector3 place : {Vector3{-0.35f, 0.1f, -0.5f}, {0.1f, 0.14f, -0.45f}, {0.5f, 0.08f, -0.5f}}) {
        const float size = mason.random.Range(0.24f, 0.36f);
        AddStone(mason, {size, size * 0.85f, size}, place, mason.WallColour());
      }
      AddGems(mason, {0.05f, 0.24f, -0.5f}, 0.26f, ore, 0.3f);
      return AddLantern(mason, {-0.72f, 0, -0.6f});
    case 2:
      AddRope(mason, {-0.42f, 0, -0.5f});
      return AddWheel(mason, {0.42f, 0.38f, -0.36f});
    // Two of the five chances end up here.
    default:
      AddSpoil(mason, {0, 0, -0.32f}, {0.65f, 0.42f}, 0.33f);
  }
}

// On top of the walls

void AddTimber(Mason& mason, Vector3 middle) {
  constexpr Vector2 beams[] = {{-0.36f, 0}, {0, 0}, {0.36f, 0}, {-0.18f, 0.26f}, {0.18f, 0.26f}};
  // Half a turn is enough, since a pile of beams looks the same from both ends.
  const float yaw = mason.random.Range(0, 180);
  for (const auto [aside, above] : beams) {
    // The places turn with the whole pile, so it stays stacked. Only the direction of each beam
    // varies a little.
    const Vector3 place = middle + Rotation::Euler(0, yaw, 0) * Vector3{aside, above, 0};
    AddBeam(mason, {0.3f, 0.26f, mason.random.Range(1.7f, 2.3f)}, place, yaw + mason.random.Range(-4, 4));
  }
}

// A cart that tipped over with its load, and has sunk into the ground since.
void AddCart(Mason& mason, Vector3 middle) {
  // The cart is tipped by 68 degrees first and then turned to a random side.
  const Rotation turned = Rotation::Euler(0, mason.random.Range(0, 360), 0) * Rotation::Euler(0, 0, 68);
  // Takes places and rotations as if the cart stood upright.
  const auto add = [&](const Solid& solid, Vector3 place, const char* colour, Rotation own = {}) {
    mason.Put(solid, middle + engine::up * 0.2f + turned * place, Colour::FromHex(colour), 0, turned * own);
  };
  add(Solid::Box({0.64f, 0.5f, 1}, 0, {1.25f, 1.15f}), {}, wood);
  add(Solid::Box({0.84f, 0.07f, 1.18f}, 0), {0, 0.25f, 0}, iron);
  // A dark sheet on the rim makes the solid box look hollow.
  add(Solid::Box({0.68f, 0.02f, 1.02f}, 0), {0, 0.285f, 0}, "#2B2430");
  for (float z : {-0.3f, 0.3f})
    add(Solid::Cylinder(0.16f, 0.16f, 0.07f, 8), {0.3f, -0.24f, z}, iron, Rotation::Euler(0, 0, 90));
  // A point in front of the cart's opening. Only its x and z are used, so the load lies on the
  // ground there, however the cart is turned.
  const Vector3 mouth = turned * Vector3{0, 0.75f, 0};
  for (int i = 0; i < 4; ++i) {
    const float radius = mason.random.Range(0.1f, 0.2f);
    AddStone(mason, {radius, radius, radius}, middle + Vector3{mouth.x, 0.08f, mouth.z} + Aside(mason, 0.4f),
             i % 2 == 0 ? Colour::FromHex(gold) : mason.WallColour());
  }
}

// Of twelve chances, one gives a cart, two give timber and four a heap of rock, each on its own.
// The other five give rubble, to which two add gems and one a lantern.
void AddMineLitter(Mason& mason, Vector3 middle) {
  const int chance = mason.random.Next(12);
  if (chance == 0) return AddCart(mason, middle);
  if (chance < 3) return AddTimber(mason, middle);
  if (chance < 5) AddGems(mason, middle + Aside(mason, 0.7f), 0.4f, ore, 0.3f);
  if (chance == 5) AddLantern(mason, middle + Aside(mason, 0.5f));
  if (chance > 7) return AddSpoil(mason, middle + Aside(mason, 0.3f), {1.1f, 1.1f}, 0.5f);
  AddRubble(mason, middle);
}

}  // namespace

// The members that aren't defined above, AddPebbles and AddRubble, are shared with the catacombs.
const Dressing::Kind Dressing::Kind::mineshaft = {.way = AddRails,
                                                  .crossing = AddTurntable,
                                                  .end = AddBuffer,
                                                  .patch = AddPatch,
                                                  .drift = AddPebbles,
                                                  .store = AddMineStore,
                                                  .litter = AddMineLitter,
                                                  .besideFire = AddRubble};

}  // namespace world
