/*
 * Builds the bone dressing from flat sheets and simple solids, which each function adds to the
 * builder it is given. The table at the end is the only way in, as the rest is local to this file.
 * Floor pieces are stacked in thin layers from `onSlabs` upwards: ash first, bones one `layer`
 * higher, the skull mosaic above both. A new sheet therefore needs a height that nothing it
 * overlaps has. Chance comes from the builder's random generator, so adding, removing or
 * reordering a draw changes whatever is drawn after it.
 */
#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Ossuary: when the crypt was full, they sorted its guests by size and built with them.
//
// The end of this file lists the pieces that rooms are decorated with, and the function that builds each.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char *paleBone = "#CFC2A4", *ash = "#37304A", *violetFlame = "#B07CFF";

// The path from door to door is a mosaic of bones: a spine, with a pair of ribs at each vertebra.

void AddRib(PieceBuilder& builder, float side, float z) {
  const Colour colour = RandomShade(builder, paleBone, 0.72f, 0.95f);
  const float length = builder.random.Range(0.62f, 0.76f);
  // `side` mirrors the x coordinates, so left and right ribs share one set of numbers. The widths
  // are half widths: a rib that begins with 0.055 is 0.11 wide there.
  const auto add = [&](Vector2 begin, Vector2 end, float beginWidth, float endWidth) {
    builder.AddSheet({{side * begin.x, begin.y - beginWidth},
                      {side * end.x, end.y - endWidth},
                      {side * end.x, end.y + endWidth},
                      {side * begin.x, begin.y + beginWidth}},
                     onSlabs + layer, colour);
  };
  // Both pieces use this point and the half width 0.06, so they join without a step. The tip is at
  // most 0.76 from the middle, which keeps it on the ash, whose half width is 0.84.
  const Vector2 bend{length * 0.62f, z + 0.05f};
  add({0.17f, z}, bend, 0.055f, 0.06f);
  add(bend, {length, z + 0.24f}, 0.06f, 0.03f);
}

void AddSpine(PieceBuilder& builder, float from) {
  constexpr float halfWidth = 0.84f, distance = 0.375f;
  AddRectangle(builder, {.west = -halfWidth, .east = halfWidth, .south = from, .north = PieceBuilder::half}, onSlabs,
               Colour::FromHex(ash));
  // Counted from the north edge, beginning half a distance (0.1875) inside it. A larger `from`
  // drops vertebrae at the southern end and leaves the others where they are.
  for (float z = PieceBuilder::half - distance / 2; z > from; z -= distance) {
    const float halfVertebra = builder.random.Range(0.1f, 0.13f);
    AddRectangle(builder, {.west = -0.12f, .east = 0.12f, .south = z - halfVertebra, .north = z + halfVertebra},
                 onSlabs + layer, RandomShade(builder, paleBone, 0.85f, 1.05f));
    for (const float side : {-1.0f, 1.0f}) {
      // Drawn for each side by itself, so a vertebra may have both ribs, one or none.
      const bool isMissing = builder.random.Next(10) == 0;
      if (!isMissing) AddRib(builder, side, z);
    }
  }
}

void AddTailbone(PieceBuilder& builder) {
  // Has the half width of the spine's ash at z = 0, so it continues a spine that starts at the
  // centre and narrows to a point.
  builder.AddSheet({{-0.84f, 0}, {0.84f, 0}, {0, -0.7f}}, onSlabs, Colour::FromHex(ash));
  for (const float z : {-0.08f, -0.24f, -0.38f}) {
    // z is negative, so the bones shrink towards the tip: their half widths are 0.098, 0.074 and
    // 0.053.
    const float size = 0.11f + z * 0.15f;
    AddRectangle(builder, {.west = -size, .east = size, .south = z - size / 2, .north = z + size / 2}, onSlabs + layer,
                 RandomShade(builder, paleBone, 0.85f, 1.05f));
  }
}

// Where spines meet: the face that belongs to them.
void AddSkullMosaic(PieceBuilder& builder) {
  // Starts two layers up because the bones of a spine lie one layer up, and the discs have to
  // cover any that run beneath.
  constexpr float ground = onSlabs + 2 * layer, face = ground + layer, holes = face + layer;
  // Half a layer below the ash disc and 0.16 wider, so only a pale rim of it stays visible.
  AddDisc(builder, Dressing::crossingReach + 0.2f, 10, ground - layer / 2, Colour::FromHex(paleBone) * 0.7f);
  AddDisc(builder, Dressing::crossingReach + 0.04f, 10, ground, Colour::FromHex(ash));
  const Colour light = Colour::FromHex(paleBone), dark = Colour::FromHex("#231C33");
  builder.AddSheet({{-0.5f, -0.1f}, {-0.58f, 0.25f}, {-0.36f, 0.64f}, {0.36f, 0.64f}, {0.58f, 0.25f}, {0.5f, -0.1f}},
                   face, light);
  // The jaw can share the height of the cranium because they only meet along z = -0.1 and don't
  // overlap.
  builder.AddSheet({{-0.34f, -0.62f}, {-0.4f, -0.1f}, {0.4f, -0.1f}, {0.34f, -0.62f}}, face, light * 0.9f);
  for (const float side : {-1.0f, 1.0f}) {
    builder.AddSheet({{side * 0.1f, 0}, {side * 0.14f, 0.24f}, {side * 0.42f, 0.2f}, {side * 0.38f, -0.04f}}, holes,
                     dark);
    builder.AddSheet({{side * 0.2f, 0.06f}, {side * 0.22f, 0.14f}, {side * 0.3f, 0.13f}, {side * 0.29f, 0.05f}},
                     holes + layer, Colour::FromHex(violetFlame), 0.9f);
  }
  builder.AddSheet({{-0.07f, -0.24f}, {0, -0.08f}, {0.07f, -0.24f}}, holes, dark);
  for (const float x : {-0.2f, -0.07f, 0.07f, 0.2f})
    AddRectangle(builder, {.west = x - 0.015f, .east = x + 0.015f, .south = -0.62f, .north = -0.4f}, holes, dark);
}

// Things that are found beside the path

// Somebody still comes to listen to them: a circle of chalk, with candles around it.
void AddSeance(PieceBuilder& builder) {
  const Colour chalk = Colour::FromHex(paleBone) * 0.8f;
  AddDisc(builder, 0.84f, 12, onSlabs, chalk);
  // Lines are made by covering: this disc in a floor colour leaves a chalk ring 0.08 wide. A disc
  // with three sides is a triangle, and the next two leave its outline in the same way.
  AddDisc(builder, 0.76f, 12, onSlabs + layer, builder.colours.floor[3]);
  AddDisc(builder, 0.45f, 3, onSlabs + 2 * layer, chalk);
  AddDisc(builder, 0.36f, 3, onSlabs + 3 * layer, builder.colours.floor[3]);
  for (int i = 0; i < 5; ++i) {
    // Five steps of 72 degrees close the circle. 0.8 is midway between the radii 0.76 and 0.84, so
    // the candles stand on the chalk ring.
    const Vector3 foot = Rotation::Euler(0, 72 * static_cast<float>(i), 0) * engine::forward * 0.8f;
    builder.AddObject(Solid::Cylinder(0.07f, 0.06f, 0.1f, 5), foot + engine::up * 0.07f, Colour::FromHex("#D9C9A8"));
    builder.AddObject(Solid::Gem({0.05f, 0.07f, 0.05f}, 4, -0.35f), foot + engine::up * 0.18f,
                      Colour::FromHex(violetFlame), 2.2f);
  }
}

// Ribs of something that was larger than a hero.
void AddLooseBones(PieceBuilder& builder) {
  for (int i = builder.random.Next(5, 9); i > 0; --i) {
    // Drawn before the call, since C++ leaves open in which order arguments are evaluated, and the
    // offset is a draw too.
    const float length = builder.random.Range(0.35f, 0.8f);
    AddBone(builder, RandomOffset(builder, 0.8f) + engine::up * onSlabs, length, paleBone);
  }
}

void AddOssuaryPatch(PieceBuilder& builder) {
  if (builder.random.Next(3) == 0)
    AddSeance(builder);
  else
    AddLooseBones(builder);
}

// Things that are found along walls, and on top of them

void AddBonesAtWall(PieceBuilder& builder) {
  for (int i = builder.random.Next(1, 4); i > 0; --i) {
    const float x = builder.random.Range(-0.6f, 0.6f), z = builder.random.Range(-0.6f, -0.35f);
    AddBone(builder, {x, 0, z}, builder.random.Range(0.3f, 0.5f));
  }
}

// Long bones, stacked like firewood, and skulls on top. `rows` is how high the stack is.
void AddBoneStack(PieceBuilder& builder, Vector3 middle, float halfWidth, int rows) {
  constexpr float radius = 0.075f;
  for (int row = 0; row < rows; ++row) {
    // Odd rows shift by one radius and have one bone less, so their bones lie in the grooves of
    // the row below. That is why rows rise by 1.75 radii instead of 2: the centres are at 0.075,
    // 0.206 and 0.338.
    const float offset = row % 2 == 0 ? 0 : radius;
    // The extra 0.01 keeps a last bone that lands right on the edge, which rounding in the
    // repeated additions could lose.
    for (float x = -halfWidth + offset; x <= halfWidth - offset + 0.01f; x += 2 * radius) {
      const Vector3 position = middle + Vector3{x, radius * (1 + 1.75f * static_cast<float>(row)), 0};
      const float length = builder.random.Range(0.36f, 0.46f);
      builder.AddObject(Solid::Cylinder(radius, radius, length, 5), position, Rotation::Euler(90, 0, 0),
                        RandomShade(builder, bone, 0.75f, 1));
    }
  }
  // Slightly above the highest bones: three rows end at 0.4125, and their skulls are placed at
  // 0.439.
  const float top = radius * (0.6f + 1.75f * static_cast<float>(rows));
  // A half width of 0.62 gets four skulls, at -0.46, -0.12, 0.22 and 0.56. One of 0.38 gets two.
  for (float x = -halfWidth + 0.16f; x < halfWidth; x += 0.34f)
    AddSkull(builder, middle + Vector3{x, top, 0}, builder.random.Range(-20, 20));
}

void AddOssuarySupplies(PieceBuilder& builder) {
  // Two draws in four give the large stack. The small one is moved west, which leaves room for the
  // candles at 0.48.
  switch (builder.random.Next(4)) {
    case 0:
    case 1:
      return AddBoneStack(builder, {0, 0, -0.5f}, 0.62f, 3);
    case 2:
      AddBoneStack(builder, {-0.25f, 0, -0.5f}, 0.38f, 2);
      return AddCandles(builder, {0.48f, 0, -0.5f}, 3, violetFlame);
    default:
      AddSkulls(builder, {-0.1f, 0, -0.4f});
      AddCandles(builder, {0.6f, 0, -0.5f}, 2, violetFlame);
  }
}

void AddOssuaryLitter(PieceBuilder& builder, Vector3 middle) {
  // Of eight draws, two each go to the stack, the bones and the rubble, one to skulls with candles
  // and one to skulls alone.
  switch (builder.random.Next(8)) {
    case 0:
      AddSkulls(builder, middle);
      return AddCandles(builder, middle + Vector3{0, 0, 0.6f}, 4, violetFlame);
    case 1:
    case 2:
      return AddBoneStack(builder, middle, 0.7f, 2);
    case 3:
      return AddSkulls(builder, middle);
    case 4:
    case 5:
      return AddBones(builder, middle + RandomOffset(builder, 0.5f));
    default:
      AddRubble(builder, middle);
  }
}

}  // namespace

// Beside a fire, `AddBones` takes the place of `AddOssuaryLitter`, so neither stacks nor candles
// are put there. C++ requires these fields to be named in the order of their declaration.
const Dressing::ThemePieces Dressing::ThemePieces::ossuary = {.path = AddSpine,
                                                              .crossing = AddSkullMosaic,
                                                              .end = AddTailbone,
                                                              .patch = AddOssuaryPatch,
                                                              .wallLitter = AddBonesAtWall,
                                                              .wallSupplies = AddOssuarySupplies,
                                                              .topLitter = AddOssuaryLitter,
                                                              .topLitterBesideFire = AddBones};

}  // namespace world
