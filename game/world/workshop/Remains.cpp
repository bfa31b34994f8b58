/*
 * Models what lies on the floor of one kind of location: flat patches in the open, and drifts and
 * stores at the foot of a wall. Each of the three methods starts a fresh Mason with the variant as
 * seed, lets the adders for the theme fill its list, and makes one mesh of it. The adders choose
 * among their arrangements with that same random source, so the variant settles both what is there
 * and how it lies. The wall is towards +z, which is why things placed before it have a negative z.
 */
#include "game/world/workshop/Remains.h"

#include <array>

#include "engine/render/shapes/Figure.h"
#include "game/world/workshop/Trinkets.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Mesh;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

// For what stands at a wall; Patch passes values of its own.
constexpr engine::Shading shading{0.03f, 0.8f, 1.05f, 1};

// Unlike Mason::Put this leaves out no facets, so the sides and undersides remain.
void Put(Mason& mason, Solid solid, Vector3 place, Colour colour, float glow = 0, Rotation turned = {}) {
  mason.solids.push_back(solid.Placed(Matrix::Placed(place, turned)).Painted(colour, glow));
}

// A flat piece with corners by chance, so wide on the average.
void AddPuddle(Mason& mason, Vector2 middle, float radius, float above, Colour colour, float glow = 0) {
  // Nine corners, 40 degrees apart, each at 0.65 to 1.2 times the radius and stretched by 1.3
  // along x. With a radius of 0.62 they lie 0.40 to 0.74 away along z, and 0.52 to 0.97 along x.
  constexpr int corners = 9;
  std::array<Vector2, corners> shore;
  for (int i = 0; i < corners; ++i) {
    const Vector3 way = Rotation::Euler(0, 360.0f * static_cast<float>(i) / corners, 0) * engine::forward;
    shore[static_cast<size_t>(i)] = middle + Vector2(way.x * 1.3f, way.z) * (radius * mason.random.Range(0.65f, 1.2f));
  }
  // The shore may bend inwards, but AddSheet needs a convex outline, so the puddle is a fan of
  // triangles around its middle. The remainder joins the last corner to the first. Each triangle
  // gets a slightly different shade.
  for (size_t i = 0; i < corners; ++i)
    mason.AddSheet({middle, shore[i], shore[(i + 1) % corners]}, above, colour * mason.random.Range(0.94f, 1.04f),
                   glow);
}

// The mine

void AddLantern(Mason& mason, Vector3 place) {
  // The place is the point it stands on: the foot fills 0 to 0.08 above it, with the glowing body
  // and then the roof over that.
  const Colour iron = Colour::FromHex("#4A5370");
  Put(mason, Solid::Cylinder(0.15f, 0.13f, 0.08f, 6), place + engine::up * 0.04f, iron);
  Put(mason, Solid::Gem({0.11f, 0.15f, 0.11f}, 6, 0), place + engine::up * 0.2f, Colour::FromHex("#FFC65A"), 2.2f);
  Put(mason, Solid::Cylinder(0.15f, 0.03f, 0.12f, 6), place + engine::up * 0.38f, iron);
}

void AddMineStore(Mason& mason) {
  switch (mason.random.Next(3)) {
    case 0:  // beams that nobody has put up yet
      // The pairs are z and y: two beams side by side and a third over the gap, one beam height of
      // 0.22 up. A yaw of about 90 lays them along the wall.
      for (const auto [z, y] : {Vector2(-0.38f, 0), Vector2(-0.68f, 0), Vector2(-0.53f, 0.22f)})
        AddBeam(mason, {0.27f, 0.22f, mason.random.Range(1.5f, 1.9f)}, {0, y, z}, 90 + mason.random.Range(-3, 3));
      // On the topmost beam, at two beam heights.
      AddLantern(mason, {0.2f, 0.44f, -0.53f});
      break;
    case 1:  // what was dug today
      for (const Vector3 place : {Vector3{-0.35f, 0.1f, -0.5f}, {0.1f, 0.14f, -0.45f}, {0.5f, 0.08f, -0.5f}}) {
        const float size = mason.random.Range(0.24f, 0.36f);
        AddStone(mason, {size, size * 0.85f, size}, place, mason.WallColour());
      }
      AddGems(mason, {0.05f, 0.24f, -0.5f}, 0.26f, "#FFC93C", 0.3f);
      AddLantern(mason, {-0.72f, 0, -0.6f});
      break;
    default:  // rope, and a wheel that came off
      for (float y : {0.06f, 0.16f})
        Put(mason, Solid::Ring(0.3f, 0.07f, 9, 4), {-0.4f, y, -0.6f}, Colour::FromHex("#A08257"), 0,
            Rotation::Euler(90, 0, 0));
      Put(mason, Solid::Ring(0.34f, 0.06f, 9, 4), {0.42f, 0.08f, -0.6f}, Colour::FromHex("#5A6480"), 0,
          Rotation::Euler(84, 0, 0));
      // Two crossed beams, 90 degrees apart, are the spokes of the wheel.
      AddBeam(mason, {0.09f, 0.05f, 0.6f}, {0.42f, 0.06f, -0.6f}, 20);
      AddBeam(mason, {0.09f, 0.05f, 0.6f}, {0.42f, 0.06f, -0.6f}, 110);
  }
}

// The catacomb

void AddHeadstone(Mason& mason, float x) {
  // Stone and ornament share this turn, or the ornament would stand off a leaning stone.
  const Rotation leaning = Rotation::Euler(mason.random.Range(-12, 2), 0, mason.random.Range(-8, 8));
  const float height = mason.random.Range(0.65f, 0.95f);
  Put(mason, Solid::Box({0.56f, height, 0.16f}, 0.05f, {0.72f, 1}), {x, height / 2, -0.42f}, mason.colours.trim * 0.85f,
      0, leaning);
  // The stone's front is at z = -0.42 - 0.08 = -0.5, and the ornament's middle 0.02 before it. Its
  // height is a share of the stone's, so it fits short and tall ones.
  Put(mason, Solid::Gem({0.09f, 0.15f, 0.04f}, 4, 0), {x, height * 0.6f, -0.52f}, Colour::FromHex("#A98A55"), 0,
      leaning);
}

void AddGraveStore(Mason& mason) {
  switch (mason.random.Next(3)) {
    case 0:  // two who wanted to lie near the way
      AddHeadstone(mason, -0.4f);
      AddHeadstone(mason, 0.4f);
      AddCandles(mason, {-0.4f, 0, -0.64f}, 2);
      break;
    case 1:  // a shelf for lights
      // The shelf is 0.3 high around 0.15, so its top is at 0.3, where both groups of candles
      // stand.
      Put(mason, Solid::Box({1.5f, 0.3f, 0.42f}, 0.04f), {0, 0.15f, -0.45f}, mason.colours.trim * 0.8f);
      AddCandles(mason, {-0.42f, 0.3f, -0.45f}, 3);
      AddCandles(mason, {0.3f, 0.3f, -0.45f}, 3);
      break;
    default:
      // Three skulls on the floor and a fourth on top of them.
      for (const Vector3 place :
           {Vector3{-0.34f, 0, -0.45f}, {0, 0, -0.5f}, {0.34f, 0, -0.45f}, {-0.14f, 0.24f, -0.47f}})
        AddSkull(mason, place, mason.random.Range(-30, 30));
      AddCandles(mason, {0.72f, 0, -0.5f}, 2);
  }
}

// The sewers

void AddSewerStore(Mason& mason) {
  if (mason.random.Next(2) == 0) {
    AddPipe(mason, {-0.1f, 0, -0.5f}, 0.2f, 1.5f, 90);
    // AddSheet draws a single facet, so these five corners have to stay convex.
    mason.AddSheet({{0.62f, -0.72f}, {0.6f, -0.34f}, {1, -0.3f}, {1.16f, -0.6f}, {0.9f, -0.85f}}, 0.03f,
                   Colour::FromHex("#5FB04A"), 0.3f);
    return;
  }
  AddMoss(mason, {0, 0, -0.3f});
  // Each vector holds x, z and a size, not a point. The whole mushroom scales with the size: at
  // 0.3 the stem goes from 0 to 0.6 and the cap from 0.54 to 0.84, so the cap sits over the end of
  // the stem.
  for (const auto [x, z, size] : {Vector3{-0.4f, -0.42f, 0.3f}, {0.12f, -0.66f, 0.14f}, {0.4f, -0.42f, 0.22f}}) {
    const Vector3 place{x, 0, z};
    Put(mason, Solid::Cylinder(size * 0.3f, size * 0.24f, size * 2, 6), place + engine::up * size,
        Colour::FromHex("#C9D8B0"));
    Put(mason, Solid::Cylinder(size * 1.25f, size * 0.4f, size, 7), place + engine::up * (size * 2.3f),
        Colour::FromHex("#7BE05C"), 0.3f);
  }
}

// The ice

void AddIceStore(Mason& mason) {
  switch (mason.random.Next(3)) {
    case 0:
      return AddGems(mason, {0, 0, -0.34f}, 0.4f, "#46E0FF", 0.8f);
    case 1:  // they were stacked once
      // The block goes from -0.01 to 0.49, a little into the floor so that no gap shows beneath
      // it. The flat stone laid at 0.5 is the snow on its top.
      Put(mason, Solid::Box({0.6f, 0.5f, 0.5f}, 0.05f), {-0.35f, 0.24f, -0.44f}, Colour::FromHex("#8DB8E0"), 0.05f,
          Rotation::Euler(0, mason.random.Range(-15, 15), 0));
      Put(mason, Solid::Box({0.42f, 0.36f, 0.4f}, 0.05f), {0.3f, 0.17f, -0.48f}, Colour::FromHex("#A9CCEC"), 0.05f,
          Rotation::Euler(0, mason.random.Range(-40, 40), 0));
      return AddStone(mason, {0.32f, 0.09f, 0.26f}, {-0.35f, 0.5f, -0.44f}, Colour::FromHex("#C4D8EE"));
    default:
      return AddGems(mason, {0, 0, -0.34f}, 0.46f, "#9CC8EE", 0.1f);
  }
}

// In the open

constexpr float flat = 0.03f;  // above the highest slab

// Somebody fell in, and somebody else had planks.
void AddPlanks(Mason& mason) {
  // A puddle in the colour of the gaps between slabs passes for a hole, since nothing is cut out
  // of the floor.
  AddPuddle(mason, {}, 0.62f, flat, mason.colours.gap);
  for (float x : {-0.62f, -0.3f, 0.02f, 0.34f, 0.66f}) {
    // One plank in six is missing, so that the hole shows. The others are 0.29 wide and 0.32
    // apart, which leaves narrow slits.
    if (mason.random.Next(6) == 0) continue;
    AddBeam(mason, {0.29f, 0.05f, mason.random.Range(1.5f, 1.9f)}, {x, flat - 0.01f, mason.random.Range(-0.1f, 0.1f)},
            mason.random.Range(-4, 4));
  }
}

// About one stone in seven is gold; the others take a colour of the wall.
void AddGravel(Mason& mason) {
  for (int i = mason.random.Next(6, 12); i > 0; --i) {
    const float size = mason.random.Range(0.05f, 0.16f);
    const bool isGold = mason.random.Next(7) == 0;
    AddStone(mason, {size, size * 0.8f, size}, Aside(mason, 0.6f) + engine::up * flat,
             isGold ? Colour::FromHex("#D9A02E") : mason.WallColour());
  }
}

// Whoever lies below has paid for a place on the way.
void AddGravestone(Mason& mason) {
  // Half sizes go in. The darker border is 0.1 wider on each side than the slab laid 0.005 above
  // it.
  const auto add = [&](float x, float z, float above, Colour colour) {
    mason.AddSheet({{-x, -z}, {-x, z}, {x, z}, {x, -z}}, flat + above, colour);
  };
  add(0.68f, 1.15f, 0, mason.colours.trim * 0.72f);
  add(0.58f, 1.05f, 0.005f, mason.colours.floor[3]);
  mason.AddSheet({{0, -0.1f}, {-0.2f, 0.4f}, {0, 0.75f}, {0.2f, 0.4f}}, flat + 0.01f,
                 Colour::FromHex("#A98A55") * 0.9f);
  // Three strips pass for lines of writing, of unequal length. They share their height with the
  // ornament but don't touch it: they end at z = -0.29 and it begins at -0.1.
  for (float z : {-0.35f, -0.55f, -0.75f}) {
    const float x = mason.random.Range(0.25f, 0.42f);
    mason.AddSheet({{-x, z}, {-x, z + 0.06f}, {x, z + 0.06f}, {x, z}}, flat + 0.01f, mason.colours.gap * 1.2f);
  }
}

void AddWetPatch(Mason& mason) {
  AddPuddle(mason, {}, 0.9f, flat, Colour::FromHex("#426B4A"), 0.03f);
  // Two thin slivers of a lighter colour, just above the water, pass for its shine.
  for (const auto& [x, z] : {Vector2(0.1f, 0.25f), Vector2(-0.25f, -0.05f)})
    mason.AddSheet({{x - 0.3f, z}, {x, z + 0.035f}, {x + 0.34f, z + 0.01f}, {x, z - 0.02f}}, flat + 0.005f,
                   Colour::FromHex("#8DB887"), 0.05f);
  AddStone(mason, {0.26f, 0.07f, 0.18f}, {-0.8f, flat, 0.4f}, Colour::FromHex("#456240"));
}

void AddFrost(Mason& mason) {
  AddPuddle(mason, {}, 0.8f, flat, Colour::FromHex("#6F9CCB") * 0.9f);
  for (int i = 0; i < 3; ++i) {
    const Vector3 way = Rotation::Euler(0, mason.random.Range(0, 360), 0) * engine::forward * 0.6f;
    // Each crack is a thin triangle from the middle of the patch. The side vector is at right
    // angles to the way and 0.04 times as long, so a crack 0.6 long is 0.048 wide at its root and
    // ends in a point.
    const Vector2 end{way.x, way.z}, aside = Vector2(way.z, -way.x) * 0.04f;
    mason.AddSheet({-aside, end, aside}, flat + 0.01f, Colour::FromHex("#C4DDF4"), 0.05f);
  }
}

}  // namespace

// The plains have no patch of their own and get planks or gravel like the mine, with equal chance.
Mesh Remains::Patch(int variant) const {
  using enum config::LevelClass;
  Mason mason(PaletteOf(theme), variant);
  if (theme == Catacomb)
    AddGravestone(mason);
  else if (theme == Sewers)
    AddWetPatch(mason);
  else if (theme == IceCave)
    AddFrost(mason);
  else if (mason.random.Next(2) == 0)
    AddPlanks(mason);
  else
    AddGravel(mason);
  return engine::MeshOf(mason.solids, {0.03f, 1, 1, 1});
}

// One loop serves the kinds of location, which differ in how they stretch the stone: low and wide
// for moss in the sewers, up to 3.6 times as wide as high for snow in the ice, and nearly round
// for rubble elsewhere. The snow is moved 0.1 closer to the wall.
Mesh Remains::Drift(int variant) const {
  using enum config::LevelClass;
  Mason mason(PaletteOf(theme), variant);
  for (int i = mason.random.Next(1, 4); i > 0; --i) {
    const float size = mason.random.Range(0.07f, 0.19f);
    const Vector3 place{mason.random.Range(-0.7f, 0.7f), 0, mason.random.Range(-0.65f, -0.35f)};
    if (theme == Sewers)
      AddStone(mason, {size * 2.2f, size * 0.7f, size * 1.4f}, place, Colour::FromHex("#456240"));
    else if (theme == IceCave)
      AddStone(mason, {size * 3.6f, size, size * 1.5f}, place + engine::forward * 0.1f, Colour::FromHex("#7D9DC4"));
    else
      AddStone(mason, {size, size * 0.8f, size * 1.2f}, place + engine::up * (size * 0.4f), mason.WallColour());
  }
  return engine::MeshOf(mason.solids, shading);
}

// What isn't catacomb, sewers or ice gets the store of the mine, the plains included.
Mesh Remains::Store(int variant) const {
  using enum config::LevelClass;
  Mason mason(PaletteOf(theme), variant);
  if (theme == Catacomb)
    AddGraveStore(mason);
  else if (theme == Sewers)
    AddSewerStore(mason);
  else if (theme == IceCave)
    AddIceStore(mason);
  else
    AddMineStore(mason);
  return engine::MeshOf(mason.solids, shading);
}

}  // namespace world
