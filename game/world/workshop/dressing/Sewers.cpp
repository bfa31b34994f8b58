/*
 * Builds the sewer theme's pieces: a gutter with its basin and wet patches for the floor, and
 * pipes, moss, mushrooms and roots for the walls. Dressing picks the functions from the table at
 * the end, and they add their shapes to the mason it passes, using its random generator. The
 * gutter is made of thin layers that differ by a few thousandths in height, so their order from
 * bottom to top has to be kept: water, foam, dark rim.
 */
#include "game/world/workshop/dressing/Kind.h"
#include "game/world/workshop/dressing/Trinkets.h"

// Sewers: a gutter runs through them, and whatever it washes up takes root.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char *edge = "#5E8079", *water = "#3F6846", *foam = "#6C9A68", *grate = "#39415A", *moss = "#456240";
constexpr float gutterWidth = 0.42f, waterGlow = 0.05f;

// Each call draws a new shade, so neighbouring pieces of water differ.
void AddWater(Mason& mason, const std::vector<Vector2>& outline, float glow) {
  mason.AddSheet(outline, onSlabs - 0.015f, Worn(mason, water, 0.84f, 1.14f), glow);
}

// Goes from `from` to the edge of the cell in pieces of 0.75. The last takes whatever is left once
// that is less than 1.
void AddGutter(Mason& mason, float from) {
  for (float z = from; z < Mason::Half - 0.01f;) {
    // `slant` tilts the line between the two halves of the water, from -slant to slant. At 0.3 at
    // most it stays well within the gutter's 0.42.
    const float end = Mason::Half - z < 1 ? Mason::Half : z + 0.75f, slant = mason.random.Range(-0.3f, 0.3f);
    AddWater(mason, {{-gutterWidth, z}, {-gutterWidth, end}, {slant, end}, {-slant, z}}, waterGlow);
    AddWater(mason, {{-slant, z}, {slant, end}, {gutterWidth, end}, {gutterWidth, z}}, waterGlow * 1.6f);
    if (mason.random.Next(2) == 0) {  // foam where the water hits an edge stone
      const float side = mason.random.Next(2) == 0 ? -1 : 1, inner = side * mason.random.Range(-0.1f, 0.15f);
      const float begin = z + mason.random.Range(0.1f, 0.3f), reach = begin + mason.random.Range(0.2f, 0.4f);
      // A triangle that starts at the edge and points downstream to somewhere near the middle. The
      // dark rim lies higher and covers its root.
      mason.AddSheet({{side * gutterWidth, begin}, {inner, reach}, {side * gutterWidth, begin + 0.12f}},
                     onSlabs - 0.012f, Colour::FromHex(foam), waterGlow);
    }
    for (float side : {-1.0f, 1.0f}) {
      const float inner = side * (gutterWidth - 0.08f), outer = side * gutterWidth;
      mason.AddSheet({{inner, z}, {inner, end}, {outer, end}, {outer, z}}, onSlabs - 0.01f, Colour::FromHex("#1E3028"));
      const float width = mason.random.Range(0.2f, 0.26f);
      // The centre moves out by half the width, so the inner side is always flush with the gutter:
      // a stone 0.2 wide is centred at 0.52 and reaches from 0.42 to 0.62. Taking 0.03 off the
      // length leaves a joint between stones.
      AddBar(mason, {width, 0.12f, end - z - 0.03f},
             {side * (gutterWidth + width / 2), mason.random.Range(-0.025f, 0), (z + end) / 2},
             Worn(mason, edge, 0.85f, 1.05f), mason.random.Range(-2, 2));
    }
    z = end;
  }
}

void AddBasin(Mason& mason) {
  AddDisc(mason, Dressing::CrossingReach + 0.16f, 8, onSlabs + 0.005f, Colour::FromHex(edge) * 0.95f);
  AddDisc(mason, Dressing::CrossingReach - 0.08f, 8, onSlabs + 0.01f, Colour::FromHex(water) * 0.8f, waterGlow);
  // Each bar is as long as the circle is wide at its x: 1.83 in the middle, 1.39 at 0.6. The
  // circle's radius, the root of 0.84, is about 0.917, just within the water's 0.92. A bar further
  // out than that would have no length.
  for (float x : {-0.6f, -0.3f, 0.0f, 0.3f, 0.6f})
    AddBar(mason, {0.1f, 0.06f, 2 * std::sqrt(0.84f - x * x)}, {x, onSlabs + 0.015f, 0}, Colour::FromHex(grate) * 1.1f);
  // Slightly higher than the bars it crosses, so that their tops don't flicker.
  AddBar(mason, {1.7f, 0.06f, 0.1f}, {0, onSlabs + 0.022f, 0}, Colour::FromHex(grate) * 1.2f);
}

void AddWetPatch(Mason& mason) {
  AddPuddle(mason, 1, Colour::FromHex("#426B4A"), 0.03f);
  // Two narrow streaks of light on the water.
  for (const auto& [x, z] : {Vector2(0.1f, 0.25f), Vector2(-0.25f, -0.05f)})
    mason.AddSheet({{x - 0.3f, z}, {x, z + 0.035f}, {x + 0.34f, z + 0.01f}, {x, z - 0.02f}}, onSlabs + 0.01f,
                   Colour::FromHex("#8DB887"), 0.05f);
  AddStone(mason, {0.26f, 0.07f, 0.18f}, {-0.8f, onSlabs, 0.4f}, Colour::FromHex(moss));
}

// Along walls

void AddMossAtWall(Mason& mason) {
  // Centred at floor level, so that just the upper half of each cushion shows.
  for (int i = mason.random.Next(1, 4); i > 0; --i) {
    const float size = mason.random.Range(0.07f, 0.19f);
    AddStone(mason, {size * 2.2f, size * 0.7f, size * 1.4f},
             {mason.random.Range(-0.7f, 0.7f), 0, mason.random.Range(-0.65f, -0.35f)}, Colour::FromHex(moss));
  }
}

// A pipe on the ground, centred on `middle`.
void AddPipe(Mason& mason, Vector3 middle, float radius, float length, float yaw) {
  // A cylinder stands upright by itself. It is laid down along z first, then turned by `yaw`, so
  // 90 puts it along x. After that, `turned * engine::up` points along the pipe.
  const Rotation turned = Rotation::Euler(0, yaw, 0) * Rotation::Euler(90, 0, 0);
  const auto add = [&](float thickness, float size, float along, const char* colour) {
    mason.Put(Solid::Cylinder(thickness, thickness, size, 8),
              middle + turned * engine::up * along + engine::up * (radius * 0.8f), Colour::FromHex(colour), 0, turned);
  };
  add(radius, length, 0, "#4B6468");
  for (float along : {-0.47f, 0.0f, 0.47f}) add(radius * 1.24f, 0.14f, along * length, "#5F7479");
  // A dark disc at one end passes for the opening. With a length of 1.5 it reaches 0.79 from the
  // middle, just beyond the collar's 0.775.
  add(radius * 0.8f, 0.02f, length * 0.52f, "#12201F");
}

void AddMoss(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(1, 4); i > 0; --i) {
    const Vector3 radii{mason.random.Range(0.3f, 0.7f), 0.16f, mason.random.Range(0.3f, 0.5f)};
    // The last cushion gets the darker green, so there is one of those in each group.
    AddStone(mason, radii, middle + Aside(mason, 0.8f), Colour::FromHex(i == 1 ? "#4C6B42" : "#5B7D48"));
  }
}

void AddSewerStore(Mason& mason) {
  if (mason.random.Next(2) == 0) {
    AddPipe(mason, {-0.1f, 0, -0.5f}, 0.2f, 1.5f, 90);
    // What has run out of the pipe: its open end is near x = 0.68, and the puddle starts at 0.6, a
    // little below it.
    return mason.AddSheet({{0.62f, -0.72f}, {0.6f, -0.34f}, {1, -0.3f}, {1.16f, -0.6f}, {0.9f, -0.85f}}, onSlabs,
                          Colour::FromHex("#5FB04A"), 0.3f);
  }
  AddMoss(mason, {0, 0, -0.3f});
  // The vectors hold x, z and a size here, not a place.
  for (const auto [x, z, size] : {Vector3{-0.4f, -0.42f, 0.3f}, {0.12f, -0.66f, 0.14f}, {0.4f, -0.42f, 0.22f}}) {
    const Vector3 place{x, 0, z};
    mason.Put(Solid::Cylinder(size * 0.3f, size * 0.24f, size * 2, 6), place + engine::up * size,
              Colour::FromHex("#C9D8B0"));
    // The cap reaches from 1.8 to 2.8 sizes and the stem ends at 2, so the two overlap: for a size
    // of 0.3, the cap starts at 0.54 and the stem ends at 0.6.
    mason.Put(Solid::Cylinder(size * 1.25f, size * 0.4f, size, 7), place + engine::up * (size * 2.3f),
              Colour::FromHex("#7BE05C"), 0.3f);
  }
}

// On top of the walls

void AddMushrooms(Mason& mason, Vector3 middle) {
  for (int i = 0; i < 4; ++i) {
    const float size = mason.random.Range(0.1f, 0.24f);
    mason.Put(Solid::Cylinder(size * 1.2f, size * 0.3f, size * 0.8f, 7),
              middle + Aside(mason, 0.6f) + engine::up * size, Colour::FromHex("#8CFF6A"), 0.25f);
  }
}

// Roots that spread from one spot, each piece thinner than the last.
void AddRoots(Mason& mason, Vector3 middle) {
  for (int root = mason.random.Next(2, 5); root > 0; --root) {
    float yaw = mason.random.Range(0, 360), thickness = 0.17f;
    Vector3 place = middle;
    for (int piece = 0; piece < 3; ++piece) {
      constexpr float length = 0.45f, sinking = 8;
      // 8 degrees past horizontal, so each piece ends about 0.06 lower than it began and the root
      // sinks into the ground.
      const Rotation turned = Rotation::Euler(90 + sinking, yaw, 0);
      const Vector3 way = turned * engine::up * length;
      // 15% longer than the step to the next piece, which hides the joints where the root bends.
      // Its thin end is as thick as the next piece's start: 0.17, then 0.11, then 0.07.
      mason.Put(Solid::Cylinder(thickness, thickness * 0.65f, length * 1.15f, 5), place + way / 2,
                Colour::FromHex("#57503A"), 0, turned);
      place += way;
      yaw += mason.random.Range(-45, 45);
      thickness *= 0.65f;
    }
  }
}

// Of eight chances, one gives a large pipe, two give mushrooms and moss, three give moss alone,
// and two give roots and rubble. The mushrooms don't return, so moss follows them.
void AddSewerLitter(Mason& mason, Vector3 middle) {
  const int chance = mason.random.Next(8);
  if (chance == 0) return AddPipe(mason, middle, 0.34f, 2, mason.random.Range(0, 360));
  if (chance < 3) AddMushrooms(mason, middle + Aside(mason, 0.6f));
  if (chance < 6) return AddMoss(mason, middle);
  AddRoots(mason, middle);
  AddRubble(mason, middle);
}

}  // namespace

// The basin is also the end, so a gutter that doesn't go on drains into its grate.
const Dressing::Kind Dressing::Kind::sewers = {.way = AddGutter,
                                               .crossing = AddBasin,
                                               .end = AddBasin,
                                               .patch = AddWetPatch,
                                               .drift = AddMossAtWall,
                                               .store = AddSewerStore,
                                               .litter = AddSewerLitter,
                                               .besideFire = AddMoss};

}  // namespace world
