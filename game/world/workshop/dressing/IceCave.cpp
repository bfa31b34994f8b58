/*
 * Builds the ice cave theme's pieces: sheets of ice with cracks for the floor, and stones, blocks
 * and gems for the walls. Dressing reaches these functions through the table at the end and passes
 * a mason, which collects the shapes and supplies the random numbers. The pond serves both as
 * crossing and as end, and the puddle is a smaller version of it.
 */
#include "game/world/workshop/dressing/Kind.h"
#include "game/world/workshop/dressing/Trinkets.h"

// Ice caves: a stream runs through the ice, or did until it froze.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char *ice = "#6F9CCB", *crystal = "#46E0FF", *paleCrystal = "#9CC8EE", *snow = "#7D9DC4";
constexpr float streamWidth = 0.62f;

// A thin triangle, 0.044 wide at `from` and pointed at `to`. The two have to differ, or there is
// no direction to widen it in.
void AddCrack(Mason& mason, Vector2 from, Vector2 to) {
  const Vector2 way = to - from, aside = engine::Normalized(Vector2(way.y, -way.x)) * 0.022f;
  mason.AddSheet({from - aside, to, from + aside}, onSlabs + 0.01f, Colour::FromHex("#C4DDF4"), 0.08f);
}

// The banks wander, but each piece starts where the previous one ended, so there are no gaps. At
// the edge of the cell the stream is back at its standard width and fits the one next door.
void AddStream(Mason& mason, float from) {
  float left = -streamWidth, right = streamWidth;
  for (float z = from; z < Mason::Half - 0.01f;) {
    const float end = Mason::Half - z < 1 ? Mason::Half : z + 0.75f;
    // Comparing floats for equality works here, since `end` was set to Mason::Half itself for the
    // last piece.
    const float nextLeft = end == Mason::Half ? -streamWidth : mason.random.Range(-0.95f, -0.45f),
                nextRight = end == Mason::Half ? streamWidth : mason.random.Range(0.45f, 0.95f);
    // Two triangles share the diagonal from the near left to the far right corner. Each has its
    // own shade, which makes the ice look faceted.
    mason.AddSheet({{left, z}, {nextLeft, end}, {nextRight, end}}, onSlabs, Worn(mason, ice, 0.8f, 1));
    mason.AddSheet({{left, z}, {nextRight, end}, {right, z}}, onSlabs, Worn(mason, ice, 0.8f, 1));
    if (mason.random.Next(2) == 0)
      AddCrack(mason, {mason.random.Range(-0.4f, 0.4f), z + 0.1f}, {mason.random.Range(-0.4f, 0.4f), end});
    left = nextLeft;
    right = nextRight;
    z = end;
  }
}

// The cracks spread from the spot where somebody stepped on the ice.
void AddFrozen(Mason& mason, float radius, int cracks) {
  AddPuddle(mason, radius, Colour::FromHex(ice));
  for (int i = 0; i < cracks; ++i) {
    // Each crack stays in the first 60% of its own sector, so they never bunch up. With five, a
    // sector is 72 degrees and neighbours are at least 28.8 apart.
    const float turn = 360 * (static_cast<float>(i) + mason.random.Range(0, 0.6f)) / static_cast<float>(cracks);
    const Vector3 end = Rotation::Euler(0, turn, 0) * engine::forward * (radius * mason.random.Range(0.45f, 0.75f));
    AddCrack(mason, {}, {end.x, end.z});
  }
}

void AddPond(Mason& mason) {
  AddFrozen(mason, Dressing::CrossingReach + 0.5f, 5);
}

void AddFrozenPuddle(Mason& mason) {
  AddFrozen(mason, 0.9f, 3);
}

// Along walls

void AddSnowAtWall(Mason& mason) {
  // The stones are centred at y = 0, so only their upper halves show, as low mounds stretched
  // along the wall.
  for (int i = mason.random.Next(1, 4); i > 0; --i) {
    const float size = mason.random.Range(0.07f, 0.19f);
    AddStone(mason, {size * 3.6f, size, size * 1.5f},
             {mason.random.Range(-0.7f, 0.7f), 0, mason.random.Range(-0.55f, -0.25f)}, Colour::FromHex(snow));
  }
}

void AddIceStore(Mason& mason) {
  const int chance = mason.random.Next(3);
  if (chance == 0) return AddGems(mason, {0, 0, -0.34f}, 0.4f, crystal, 0.8f);
  if (chance == 1) return AddGems(mason, {0, 0, -0.34f}, 0.46f, paleCrystal, 0.1f);
  // Blocks of ice that used to be stacked.
  mason.Put(Solid::Box({0.6f, 0.5f, 0.5f}, 0.05f), {-0.35f, 0.24f, -0.44f}, Colour::FromHex("#8DB8E0"), 0.05f,
            Rotation::Euler(0, mason.random.Range(-15, 15), 0));
  // Like the larger block, it reaches 0.01 below the floor, so no gap shows under it. The snow
  // after it lies on the larger one, whose top is at 0.49.
  mason.Put(Solid::Box({0.42f, 0.36f, 0.4f}, 0.05f), {0.3f, 0.17f, -0.48f}, Colour::FromHex("#A9CCEC"), 0.05f,
            Rotation::Euler(0, mason.random.Range(-40, 40), 0));
  AddStone(mason, {0.32f, 0.09f, 0.26f}, {-0.35f, 0.5f, -0.44f}, Colour::FromHex("#C4D8EE"));
}

// On top of the walls

// Long drifts, shaped by the wind.
void AddSnow(Mason& mason, Vector3 middle) {
  for (int i = mason.random.Next(3); i > 0; --i) {
    const float length = mason.random.Range(0.45f, 0.8f);
    AddStone(mason, {length, 0.18f, length * mason.random.Range(0.45f, 0.7f)},
             middle + Aside(mason, 0.7f) - engine::up * 0.05f, Colour::FromHex(snow), true);
  }
}

// Of eight chances, one gives bright crystals, two give pale ones, two nothing extra and three
// rubble. Snow is tried every time, but may come to no drifts at all.
void AddIceLitter(Mason& mason, Vector3 middle) {
  const int chance = mason.random.Next(8);
  if (chance == 0) AddGems(mason, middle + Aside(mason, 0.5f), 0.42f, crystal, 0.7f);
  if (chance == 1 || chance == 2) AddGems(mason, middle + Aside(mason, 0.5f), 0.55f, paleCrystal, 0.1f);
  AddSnow(mason, middle);
  if (chance > 4) AddRubble(mason, middle);
}

}  // namespace

const Dressing::Kind Dressing::Kind::iceCave = {.way = AddStream,
                                                .crossing = AddPond,
                                                .end = AddPond,
                                                .patch = AddFrozenPuddle,
                                                .drift = AddSnowAtWall,
                                                .store = AddIceStore,
                                                .litter = AddIceLitter,
                                                .besideFire = AddSnow};

}  // namespace world
