/*
 * Builds the meshes of stone that fill a cell of a room: walls, their tops, floors, stairs and
 * cliffs. Each method of Stonework starts a Mason with the palette and a seed, lets it gather
 * solids, and hands these to MeshOf with a shading for walls, tops or floors. The helpers draw
 * from the random numbers of the mason they work for, so one more draw, or another order of draws,
 * changes the look of what is laid after it. Courses of blocks are laid towards -z, and Take then
 * turns them to their edge of the cell.
 */
#include "game/world/workshop/Stonework.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/render/Figure.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Mesh;
using engine::Random;
using engine::Rotation;
using engine::Solid;
using engine::Vector3;

namespace {

constexpr float cell = RoomGrid::BlueprintCellSize, half = cell / 2;
// The courses add up to 4, the height of the rock behind them, and the crown is laid at 4.05.
// Whoever makes one course higher must make another lower.
constexpr float wallCourses[] = {0.62f, 0.7f, 0.62f, 0.72f, 0.6f, 0.74f};
// These add up to 1, the height at which the floor above a cliff lies.
constexpr float cliffCourses[] = {0.47f, 0.53f};
constexpr float blockDepth = 0.6f;
// The fronts of blocks lie at most 0.06 behind the face, so rock at 0.12 stays behind them all.
constexpr float joint = 0.12f;  // how deep one sees between the blocks of a wall
constexpr engine::Shading wallShading{0.02f, 0.62f, 1.12f, 3.2f}, floorShading{0.02f, 1, 1, 1},
    topShading{0.04f, 1, 1, 1};

// The text must hold at least four colours: the first four words are read by index, whatever their
// number.
std::array<Colour, 4> Four(const char* hexes) {
  const auto words = engine::Words(hexes);
  return {Colour::FromHex(words[0]), Colour::FromHex(words[1]), Colour::FromHex(words[2]), Colour::FromHex(words[3])};
}

// The values fill StonePalette by position, so their order must follow its members: floor, wall,
// gap, rock, trim.
StonePalette Palette(const char* floor, const char* wall, const char* gap, const char* rock, const char* trim) {
  return {Four(floor), Four(wall), Colour::FromHex(gap), Colour::FromHex(rock), Colour::FromHex(trim)};
}

// Lays the stones of one piece. Faces are laid towards -z, their foot on the x axis, and then brought to the edge of
// the cell that they belong to.
class Mason {
 public:
  // The seed fixes the sequence of draws, which is how a variant gets its look. The palette is
  // held by reference and must outlive the mason; those of PaletteOf do.
  Mason(const StonePalette& colours, int variant) : colours(colours), random(variant) {}

  // Only makes the solid and lays nothing, so that the caller can still change it, as with Facing
  // or another paint, before adding it.
  static Solid Block(Vector3 size, float bevel, Vector3 centre, Colour colour) {
    return Solid::Box(size, bevel).Placed(Matrix::Placed(centre, {})).Painted(colour);
  }

  void Add(Vector3 size, float bevel, Vector3 centre, Colour colour) {
    solids.push_back(Block(size, bevel, centre, colour));
  }

  // Blocks side by side. The last two share what is left, so that none is a sliver.
  void AddCourse(float left, float right, float bottom, float height) {
    // The 0.01 keeps a rounding error at the end from becoming a block of its own. With 3 units to
    // fill, a first block of 1.2 leaves 1.8; the next takes 42 to 58 percent of that, say 0.8, and
    // the last the remaining 1.0. No block gets narrower than 0.63 unless the whole course is.
    for (float x = left; x < right - 0.01f;) {
      const float rest = right - x;
      const float width = rest < 1.5f   ? rest
                          : rest < 2.4f ? rest * random.Range(0.42f, 0.58f)
                                        : random.Range(0.9f, 1.5f);
      const Vector3 size{width - 0.02f, height - 0.02f, blockDepth};
      // The front of a block lies at z = 0, give or take 0.06, which makes the wall uneven.
      const Vector3 centre{x + width / 2, bottom + height / 2, blockDepth / 2 + random.Range(-0.06f, 0.06f)};
      solids.push_back(Block(size, 0.07f, centre, WallColour()).Facing(-engine::forward));
      // Goes on by the full width, not by the size, which leaves a gap of 0.02 between neighbours.
      x += width;
    }
  }

  void AddCourses(std::span<const float> heights) {
    float y = 0;
    for (float height : heights) {
      AddCourse(-half, half, y, height);
      y += height;
    }
  }

  // A convex corner of two faces towards -x and +z, finished as it will stand. At the edge each course has a block that
  // reaches far along one face, the next along the other.
  void AddCorner(std::span<const float> heights) {
    // The two faces share the corner block: it takes x by z of the corner, and each face is
    // shortened by the part that the block covers on its side.
    float y = 0;
    bool alongX = random.Next(2) == 0;
    for (float height : heights) {
      const float x = alongX ? random.Range(1.0f, 1.4f) : blockDepth,
                  z = alongX ? blockDepth : random.Range(1.0f, 1.4f);
      // Each face needs its own mason, because Take turns all that a mason has laid by the same
      // yaw. Their own seeds also keep the number of blocks in a face from shifting the draws of
      // this mason.
      Mason front(colours, random.Next()), side(colours, random.Next());
      // Turned by 180 degrees, left becomes right: the free piece at the right end here comes to
      // lie at -x, where the corner block goes. The side is shortened at its left end for the same
      // reason.
      front.AddCourse(-half, half - x, y, height);
      side.AddCourse(z - half, half, y, height);
      Take(front, 180);
      Take(side, 90);
      // The block stands out 0.01 beyond both faces of the cell.
      Add({x - 0.02f, height - 0.04f, z - 0.02f}, 0.07f, {x / 2 - half - 0.02f, y + height / 2, half - z / 2 + 0.02f},
          WallColour());
      y += height;
      alongX = !alongX;
    }
  }

  // Takes over what another one has laid: 180 looks towards +z, 90 towards -x.
  void Take(const Mason& other, float yaw) {
    // The right factor works first: the face moves from z = 0 to the edge at -z, and then turns
    // about the centre of the cell. The other way round, each face would end up at the edge at -z.
    // The solids are copied, and the other mason must not be this one, as its list grows during
    // the loop.
    const Matrix place = Matrix::Placed({}, Rotation::Euler(0, yaw, 0)) * Matrix::Placed({0, 0, -half}, {});
    for (const Solid& solid : other.solids) solids.push_back(solid.Placed(place));
  }

  // Each call draws a number, so calling it once more than needed changes the stones that follow.
  Colour WallColour() { return colours.wall[static_cast<size_t>(random.Next(4))]; }
  Colour FloorColour() { return colours.floor[static_cast<size_t>(random.Next(4))]; }
  Colour CrownColour() const { return colours.wall[0] * 0.55f; }  // a lighter one would outshine the hero

  const StonePalette& colours;
  Random random;
  std::vector<Solid> solids;
};

// One slab of a floor, given by its corners.
void AddSlab(Mason& mason, float left, float right, float back, float front) {
  // Neighbouring slabs are 0.06 apart, and the gap shows what Ground lays below.
  const Vector3 size{right - left - 0.06f, 0.4f, front - back - 0.06f};
  const float tilt = 0.35f;
  const Rotation turned = Rotation::Euler(mason.random.Range(-tilt, tilt), 0, mason.random.Range(-tilt, tilt));
  // Sets the top, not the centre, by chance: between 0.035 below and 0.015 above y = 0.
  const Vector3 centre{(left + right) / 2, mason.random.Range(-0.035f, 0.015f) - size.y / 2, (back + front) / 2};
  mason.solids.push_back(
      Solid::Box(size, 0.045f).Placed(Matrix::Placed(centre, turned)).Painted(mason.FloorColour()).Facing(engine::up));
}

// Of the raw rock on top of a wall. It is as dark against the floor in every location, or it would outshine the hero.
void AddFacet(Mason& mason, const std::array<Vector3, 3>& corners) {
  // A lone triangle encloses nothing, so it is marked as not convex. Each facet draws its own
  // shade, which sets it off from its neighbours.
  Solid facet;
  facet.facets.push_back({corners.begin(), corners.end()});
  facet.convex = false;
  mason.solids.push_back(std::move(facet).Painted(mason.WallColour() * mason.random.Range(0.6f, 0.82f)));
}

// The place is the centre of the stone, so on level ground its lower half is buried.
void AddStone(Mason& mason, Vector3 radii, Vector3 place, Colour colour) {
  const Rotation turned = Rotation::Euler(mason.random.Range(-12, 12), mason.random.Range(0, 360), 0);
  mason.solids.push_back(
      Solid::Ball(radii, false).Placed(Matrix::Placed(place, turned)).Painted(colour).Facing(engine::up));
}

// From none to three stones, so some tops stay bare. They keep the height of the middle even where
// they lie aside from it.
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
    // At 0.06 above the middle, a slab 0.24 thick sinks in by 0.06 when it lies level, which hides
    // the lower edge of a tilted one.
    const Vector3 place = middle + Vector3{mason.random.Range(-0.7f, 0.7f), 0.06f, mason.random.Range(-0.7f, 0.7f)};
    mason.solids.push_back(
        Solid::Box(size, 0).Placed(Matrix::Placed(place, turned)).Painted(mason.WallColour() * 0.9f));
  }
}

// Roots creep apart from one place, each piece thinner than the last, and moss grows between them.
void AddRoots(Mason& mason, Vector3 middle) {
  // Half of the places get a patch of moss and no roots, the others roots and no moss.
  if (mason.random.Next(2) == 0) {
    AddStone(mason, {mason.random.Range(0.4f, 0.8f), 0.16f, 0.4f}, middle, Colour::FromHex("#4C6B42"));
    return;
  }
  for (int root = mason.random.Next(2, 5); root > 0; --root) {
    float yaw = mason.random.Range(0, 360), thickness = 0.17f;
    Vector3 place = middle;
    for (int piece = 0; piece < 3; ++piece) {
      // A cylinder stands along y; 90 degrees lay it down, and 8 more let it dip. Each piece thus
      // ends about 0.06 lower than it began, and a root vanishes into the rock.
      constexpr float length = 0.45f, sinking = 8;
      const Rotation turned = Rotation::Euler(90 + sinking, yaw, 0);
      const Vector3 way = turned * engine::up * length;
      // The piece is 15 percent longer than its way, to close the gap where the next one bends
      // off. Its far end has the thickness with which the next begins: 0.17, then 0.11, then 0.07.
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

// Up to two flat mounds. Their centres lie 0.05 deep, so 0.25 of the 0.3 shows.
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

// Kinds that are not named here, such as the mineshaft, get rubble.
void AddLitter(Mason& mason, config::LevelClass theme, Vector3 middle) {
  using enum config::LevelClass;
  if (theme == Catacomb) return AddSlabs(mason, middle);
  if (theme == Sewers) return AddRoots(mason, middle);
  if (theme == IceCave) return AddSnow(mason, middle);
  AddRubble(mason, middle);
}

// The steps are as high as the ground is for whoever walks there: steep at first, then a broad last tread.
constexpr struct {
  // Where the step begins, as a part of the cell, and how high its top is. Both must rise from
  // step to step, because a later step stands inside the earlier ones and shows only above them.
  float begin, height;
} steps[] = {{0, 0.2f}, {0.18f, 0.45f}, {0.36f, 0.7f}, {0.54f, 0.94f}, {0.72f, 1.02f}};

// A step that fills the ground from corner to corner, in cells from the lower left one.
void AddStep(Mason& mason, float left, float back, float right, float front, float height) {
  // From 0 to 1 is the whole cell, centred at 0; values below 0 reach into the cell before it.
  const Vector3 size{(right - left) * cell - 0.03f, height, (front - back) * cell - 0.03f};
  // An inner stair asks for a strip from 0 to begin, which has no width for the first step. It is
  // dropped here before a colour is drawn.
  if (size.x <= 0 || size.z <= 0) return;
  mason.Add(size, 0.045f, {(left + right) * half - half, height / 2, (back + front) * half - half},
            mason.FloorColour());
}

}  // namespace

// The map is built at the first call and lives until the program ends, so the reference can be
// kept, as Stonework does. A kind that is not in the map throws, and so does the constructor of a
// Stonework for it.
const StonePalette& PaletteOf(config::LevelClass theme) {
  using enum config::LevelClass;
  static const std::map<config::LevelClass, StonePalette> palettes = {
      {Mineshaft,
       Palette("#4F5971 #485268 #555F78 #434D64", "#4E5A78 #46516D #566282 #404A64", "#1F2538", "#262E48", "#6F7B9A")},
      {Catacomb,
       Palette("#625672 #594E69 #6A5D7A #504660", "#665A78 #5D526E #6F6283 #544A64", "#251F36", "#32294A", "#8F80A0")},
      {Sewers,
       Palette("#44615F #3D5856 #4B6967 #384F4E", "#46655F #3F5B56 #4E6E68 #39524E", "#182F30", "#1C3839", "#6D938A")},
      {IceCave,
       Palette("#4C678A #455E80 #547194 #3E5575", "#54739A #4C688C #5C7DA5 #455E80", "#1D3557", "#1C3150", "#8FB4D6")}};
  const auto found = palettes.find(theme);
  if (found == palettes.end()) {
    throw std::invalid_argument(fmt::format("there are no rooms of stone in {}", engine::NameOf(theme)));
  }
  return found->second;
}

// The face is laid by one mason and turned to +z by the other, which draws nothing itself.
Mesh Stonework::Facing(int variant) const {
  Mason face(colours, variant), piece(colours, variant);
  face.AddCourses(wallCourses);
  // A sheet of rock whose front lies at the depth of the joints, so that one cannot look through
  // between the blocks.
  face.solids.push_back(Mason::Block({cell, 4, 0.1f}, 0, {0, 2, joint + 0.05f}, colours.rock).Facing(-engine::forward));
  face.Add({cell, 0.3f, 0.5f}, 0.042f, {0, 0.1f, 0.02f}, colours.trim);
  // Stands out 0.125 before the face and reaches 0.625 back, over the tops of the blocks.
  face.Add({cell, 0.24f, 0.75f}, 0.034f, {0, 4.05f, 0.25f}, face.CrownColour());
  piece.Take(face, 180);
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Wall(BarrierType type, int variant) const {
  Mason piece(colours, variant);
  if (type == BarrierType::Straight) {
    Mesh mesh = Facing(variant);
    // The body ends 0.12 before the edge at +z, level with the sheet of rock in Facing, so it does
    // not fill the joints.
    piece.Add({cell, 4, cell - joint}, 0, {0, 2, -joint / 2}, colours.rock);
    mesh.Add(engine::MeshOf(piece.solids, wallShading));
    return mesh;
  }
  if (type == BarrierType::Inner) {
    piece.AddCorner(wallCourses);
    // Longer than the cell by 0.23, as far as the trim of the other face stands out, so that the
    // two meet around the corner. The crowns below do the same with 0.12.
    piece.Add({cell + 0.23f, 0.3f, 0.5f}, 0.042f, {-0.115f, 0.1f, half - 0.02f}, colours.trim);
    piece.Add({0.5f, 0.3f, cell}, 0.042f, {0.02f - half, 0.1f, 0}, colours.trim);
    piece.Add({cell + 0.12f, 0.24f, 0.75f}, 0.034f, {-0.06f, 4.05f, half - 0.25f}, piece.CrownColour());
    piece.Add({0.75f, 0.24f, cell}, 0.034f, {0.25f - half, 4.05f, 0}, piece.CrownColour());
    // Set back by the joint on both sides that have a face.
    piece.Add({cell - joint, 4, cell - joint}, 0, {joint / 2, 2, -joint / 2}, colours.rock);
  } else {
    // No face shows here, only a square of crown in the corner at +x and +z, where it continues
    // the crowns of the walls beside it.
    piece.Add({0.64f, 0.24f, 0.64f}, 0.034f, {half - 0.32f, 4.05f, half - 0.32f}, piece.CrownColour());
    piece.Add({cell, 4, cell}, 0, {0, 2, 0}, colours.rock);
  }
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Rock() const {
  Mason piece(colours, 0);
  piece.Add({cell, 4, cell}, 0, {0, 2, 0}, colours.rock);
  return engine::MeshOf(piece.solids, wallShading);
}

Mesh Stonework::Top(std::span<const Vector3, 9> relief, int variant) const {
  Mason piece(colours, variant);
  // The nine points make four squares, and these are their first corners. Points 2 and 5 end their
  // rows and start none. For corner 1 the square is 1, 4, 5, 2.
  for (size_t corner : {0, 1, 3, 4}) {
    const Vector3 a = relief[corner], b = relief[corner + 3], c = relief[corner + 4], d = relief[corner + 1];
    // Chance picks the diagonal along which a square is split: a to c, or b to d. Both ways go
    // round the corners in the same order, so the facets look to the same side.
    const bool turned = piece.random.Next(2) == 0;
    AddFacet(piece, turned ? std::array{a, b, c} : std::array{a, b, d});
    AddFacet(piece, turned ? std::array{a, c, d} : std::array{b, c, d});
  }
  // Point 4 is the middle of the cell. Its height is taken as it comes, like that of the others;
  // nothing here adds the height of the wall.
  AddLitter(piece, theme, relief[4]);
  return engine::MeshOf(piece.solids, topShading);
}

Mesh Stonework::Bedrock() const {
  constexpr float glow = 0.3f;  // the shadow of the whole wall still lies on it
  Mason piece(colours, 0);
  // Painted a second time because Block takes no glow.
  piece.solids.push_back(
      Mason::Block({cell, 0.1f, cell}, 0, {0, 0.1f, 0}, {}).Painted(piece.CrownColour(), glow).Facing(engine::up));
  return engine::MeshOf(piece.solids, floorShading);
}

Mesh Stonework::Floor(int variant) const {
  Mason piece(colours, variant);
  // Three patterns for the variants, so 1 and 4 both have two long slabs but differ in colour and
  // tilt.
  switch (variant % 3) {
    case 0:
      AddSlab(piece, -half, 0, -half, 0);
      AddSlab(piece, 0, half, -half, 0);
      AddSlab(piece, -half, 0, 0, half);
      AddSlab(piece, 0, half, 0, half);
      break;
    case 1:
      AddSlab(piece, -half, 0, -half, half);
      AddSlab(piece, 0, half, -half, half);
      break;
    // One big slab and three smaller ones around it. In a cell of 3 units they cover 4 + 2 + 1.5 +
    // 1.5 = 9, the whole cell.
    default:
      AddSlab(piece, -half, 0.5f, -half, 0.5f);
      AddSlab(piece, 0.5f, half, -half, 0.5f);
      AddSlab(piece, -half, 0, 0.5f, half);
      AddSlab(piece, 0, half, 0.5f, half);
  }
  return engine::MeshOf(piece.solids, floorShading);
}

// Its top lies at -0.12, below the top of even the lowest slab. Width and depth are in units, not
// cells.
Mesh Stonework::Ground(float width, float depth) const {
  Mason piece(colours, 0);
  piece.solids.push_back(Mason::Block({width, 0.1f, depth}, 0, {0, -0.17f, 0}, colours.gap).Facing(engine::up));
  return engine::MeshOf(piece.solids, floorShading);
}

Mesh Stonework::Stair(BarrierType type, int variant) const {
  Mason piece(colours, variant);
  for (auto [begin, height] : steps) {
    if (type == BarrierType::Straight) {
      // Each step is split at a place of its own, so the joints do not line up. The name hides the
      // constant for the depth of joints.
      const float joint = piece.random.Range(0.35f, 0.65f);
      AddStep(piece, 0, begin, joint, 1, height);
      AddStep(piece, joint, begin, 1, 1, height);
    } else if (type == BarrierType::Inner) {
      // The two blocks form an L around the lower corner: with begin at 0.36, a square of 0.36
      // stays free at -x and -z for the lower steps.
      AddStep(piece, begin, 0, 1, 1, height);
      AddStep(piece, 0, begin, begin, 1, height);
    } else {
      // Here a step shrinks from +x and +z as it gets higher. The highest, with begin at 0.72,
      // ends at 0.28, and its two arms run through the cells at -x and -z.
      AddStep(piece, -1, 0, 1 - begin, 1 - begin, height);
      AddStep(piece, 0, -1, 1 - begin, 0, height);
    }
  }
  return engine::MeshOf(piece.solids, floorShading);
}

Mesh Stonework::Cliff(BarrierType type, int variant) const {
  Mason piece(colours, variant);
  if (type == BarrierType::Straight) {
    Mason face(colours, variant);
    face.AddCourses(cliffCourses);
    // Reaches from 0.87 to 1.01, so it edges the upper floor.
    face.Add({cell, 0.14f, 0.34f}, 0.03f, {0, 0.94f, 0.07f}, colours.trim);
    piece.Take(face, 180);
  } else if (type == BarrierType::Inner) {
    piece.AddCorner(cliffCourses);
    piece.Add({cell + 0.1f, 0.14f, 0.34f}, 0.03f, {-0.05f, 0.94f, half - 0.07f}, colours.trim);
    piece.Add({0.34f, 0.14f, cell}, 0.03f, {0.07f - half, 0.94f, 0}, colours.trim);
  } else {
    // Fills just the corner between the trims of the neighbours, which reach 0.24 into their
    // cells.
    piece.Add({0.24f, 0.14f, 0.24f}, 0.03f, {half - 0.12f, 0.94f, half - 0.12f}, colours.trim);
  }
  return engine::MeshOf(piece.solids, wallShading);
}

}  // namespace world
