/*
 * Builds the small pieces that themes share, from flat shapes and stones to skulls and candles, by
 * adding coloured solids to the builder that the caller passes in. Bigger pieces are put together
 * from smaller ones: a heap of bones starts with a skull, and a skull is a stone with two eyes. No
 * state is kept here between calls. The random draws all advance the builder's generator, so
 * adding, removing or reordering one also changes what is built after it.
 */
#include "game/world/scenery/dressing/CommonPieces.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

// Returns a corner of a regular polygon around the origin. The corners are counted clockwise, from 0.
Vector2 CornerOfPolygon(int corner, int corners, float radius) {
  // The half step turns the shape so that a side, not a corner, faces +z. Four corners lie at 45,
  // 135, 225 and 315 degrees, which makes a square parallel to the cell. The radius reaches to the
  // corners, so the sides are nearer.
  return Rotated({0, radius}, 360 * (static_cast<float>(corner) + 0.5f) / static_cast<float>(corners));
}

}  // namespace

Colour RandomShade(PieceBuilder& builder, const char* colour, float darkest, float lightest) {
  return Colour::FromHex(colour) * builder.random.Range(darkest, lightest);
}

// The offsets fill a square, not a circle: with 1.1, a point can be about 1.56 away, in a corner.
Vector3 RandomOffset(PieceBuilder& builder, float farthest) {
  return {builder.random.Range(-farthest, farthest), 0, builder.random.Range(-farthest, farthest)};
}

Vector2 Rotated(Vector2 point, float degrees) {
  const Vector3 rotated = Rotation::Euler(0, degrees, 0) * Vector3{point.x, 0, point.y};
  return {rotated.x, rotated.z};
}

float EndOfSection(float z) {
  constexpr float length = 0.75f, longest = 1;
  // The last section takes all that is left once this is less than 1, so that no thin strip
  // remains. With 1.2 left, this section is 0.75 long and the next takes 0.45. With 0.9 left, it
  // takes everything.
  return PieceBuilder::half - z < longest ? PieceBuilder::half : z + length;
}

void AddRectangle(PieceBuilder& builder, const FloorArea& area, float height, Colour colour, float glow) {
  // The corners go clockwise as seen from above, like those of CornerOfPolygon.
  builder.AddSheet({{area.west, area.south}, {area.west, area.north}, {area.east, area.north}, {area.east, area.south}},
                   height, colour, glow);
}

void AddDisc(PieceBuilder& builder, float radius, int corners, float height, Colour colour, float glow) {
  std::vector<Vector2> outline;
  for (int i = 0; i < corners; ++i) outline.push_back(CornerOfPolygon(i, corners, radius));
  builder.AddSheet(outline, height, colour, glow);
}

// An irregular polygon. From a point near its middle, triangles in different shades lead to its sides.
void AddPuddle(PieceBuilder& builder, float radius, Colour colour, float glow) {
  constexpr size_t corners = 9;
  std::array<Vector2, corners> shore;
  for (size_t i = 0; i < corners; ++i) {
    const float distance = radius * builder.random.Range(0.72f, 1.12f);
    shore[i] = CornerOfPolygon(static_cast<int>(i), corners, distance);
  }
  // The middle strays by at most a fifth of the radius along each axis, while the corners of the
  // shore are at least 0.72 of it away. So the triangles around it don't fold over each other.
  const Vector3 middle = RandomOffset(builder, radius / 5);
  for (size_t i = 0; i < corners; ++i)
    builder.AddSheet({{middle.x, middle.z}, shore[i], shore[(i + 1) % corners]}, onSlabs + 0.004f,
                     colour * builder.random.Range(0.84f, 1.04f), glow);
}

void AddGrate(PieceBuilder& builder, float height, Colour colour) {
  constexpr float barWidth = 0.1f, barHeight = 0.06f;
  constexpr float radiusSquared = 0.84f;
  for (const float x : {-0.6f, -0.3f, 0.0f, 0.3f, 0.6f}) {
    // At x = 0.6, 0.84 - 0.36 leaves 0.48, so the bar reaches about 0.69 to each side. At x = 0,
    // it reaches 0.92. A bar farther out than that would need the root of a negative number.
    const float halfLength = std::sqrt(radiusSquared - x * x);  // each bar ends at the rim
    AddBar(builder, {barWidth, barHeight, 2 * halfLength}, {x, height, 0}, colour);
  }
  // It lies slightly higher than the bars it crosses, so that their tops don't share a plane.
  AddBar(builder, {1.7f, barHeight, barWidth}, {0, height + 0.007f, 0}, colour * 1.1f);
}

void AddBar(PieceBuilder& builder, Vector3 size, Vector3 centre, Colour colour, float yaw) {
  builder.solids.push_back(Solid::Box(size, 0)
                               .Transformed(Matrix::FromTransform(centre, Rotation::Euler(0, yaw, 0)))
                               .Painted(colour)
                               .Facing(engine::up));
}

void AddStone(PieceBuilder& builder, Vector3 radii, Vector3 position, Colour colour, bool isSmooth) {
  const float yaw = builder.random.Range(0, 360), pitch = builder.random.Range(-12, 12);
  const Rotation rotation = Rotation::Euler(pitch, yaw, 0);
  builder.solids.push_back(Solid::Ball(radii, isSmooth)
                               .Transformed(Matrix::FromTransform(position, rotation))
                               .Painted(colour)
                               .Facing(engine::up));
}

void AddRubble(PieceBuilder& builder, Vector3 middle) {
  // Counting down means that the number of stones is drawn just once. In the loop's condition, it
  // would be drawn again on each pass.
  for (int i = builder.random.Next(2, 6); i > 0; --i) {
    const float radius = builder.random.Range(0.12f, 0.4f);
    const Colour colour = builder.WallColour();
    AddStone(builder, {radius, radius * 0.8f, radius * 1.2f}, middle + RandomOffset(builder, 1.1f), colour);
  }
}

void AddPebbles(PieceBuilder& builder) {
  for (int i = builder.random.Next(1, 4); i > 0; --i) {
    const float size = builder.random.Range(0.07f, 0.19f);
    const Vector3 position{builder.random.Range(-0.7f, 0.7f), size * 0.4f, builder.random.Range(-0.65f, -0.35f)};
    AddStone(builder, {size, size * 0.8f, size * 1.2f}, position, builder.WallColour());
  }
}

void AddGems(PieceBuilder& builder, Vector3 middle, float height, const char* colour, float glow) {
  for (float yaw : {0.0f, 130.0f, 235.0f}) {
    const float size = height * builder.random.Range(0.6f, 1);
    // The gem is tilted by 16 degrees first, and then turned, so each leans in its own direction.
    // The directions are at least 105 degrees apart, and still 65 after the random turns of up to
    // 20 degrees each.
    const Rotation leaning = Rotation::Euler(0, yaw + builder.random.Range(-20, 20), 0) * Rotation::Euler(16, 0, 0);
    builder.AddObject(Solid::Gem({size * 0.4f, size, size * 0.4f}, 5),
                      middle + leaning * Vector3{0, size * 0.5f, height * 0.4f}, leaning, Colour::FromHex(colour),
                      glow);
  }
}

void AddBone(PieceBuilder& builder, Vector3 position, float length, const char* colour) {
  constexpr float radius = 0.05f;
  // Drawn before the call below, which draws the shade, because C++ doesn't fix the order in which
  // arguments are evaluated.
  const Rotation lying = Rotation::Euler(90, builder.random.Range(0, 360), 0);
  builder.AddObject(Solid::Cylinder(radius, radius, length, 5), position + engine::up * radius, lying,
                    RandomShade(builder, colour, 0.8f, 1));
}

void AddSkull(PieceBuilder& builder, Vector3 position, float yaw) {
  const Rotation rotation = Rotation::Euler(0, yaw, 0);
  AddStone(builder, {0.17f, 0.16f, 0.19f}, position + engine::up * 0.13f, RandomShade(builder, bone, 0.85f, 1));
  // With a yaw of 0, the face looks towards -z. The stone gets a random turn of its own and
  // ignores `yaw`, but its radii are so similar that the eyes still sit near its surface.
  for (const float eyeX : {-0.07f, 0.07f}) {
    builder.AddObject(Solid::Gem({0.05f, 0.05f, 0.03f}, 4, 0), position + rotation * Vector3{eyeX, 0.15f, -0.17f},
                      rotation, Colour::FromHex("#2A1838"));
  }
}

void AddSkulls(PieceBuilder& builder, Vector3 middle) {
  const float yaw = builder.random.Range(0, 360);
  const Rotation rotation = Rotation::Euler(0, yaw, 0);
  constexpr Vector3 positions[] = {
      {-0.36f, 0, 0}, {0, 0, 0.05f}, {0.36f, 0, 0}, {-0.18f, 0.24f, 0.06f}, {0.18f, 0.24f, 0.02f}};
  // The heap is turned as a whole, and each skull looks up to 25 degrees away from its direction.
  for (Vector3 position : positions)
    AddSkull(builder, middle + rotation * position, yaw + builder.random.Range(-25, 25));
}

void AddBones(PieceBuilder& builder, Vector3 middle) {
  AddSkull(builder, middle, builder.random.Range(0, 360));
  for (int i = 0; i < 4; ++i) AddBone(builder, middle + RandomOffset(builder, 0.5f), 0.55f);
}

void AddCandles(PieceBuilder& builder, Vector3 middle, int count, const char* flame) {
  constexpr float distance = 0.2f, flameGlow = 2.4f;
  // Centres the row on `middle`: three candles stand at -0.2, 0 and 0.2, a single one at 0. With a
  // count of 0, the loop doesn't run and nothing is added.
  const float rowLength = distance * static_cast<float>(count - 1);
  for (int i = 0; i < count; ++i) {
    const float length = builder.random.Range(0.1f, 0.3f);
    const float x = distance * static_cast<float>(i) - rowLength / 2;
    const Vector3 foot = middle + Vector3{x, 0, builder.random.Range(-0.08f, 0.08f)};
    const Solid holder = Solid::Cylinder(0.14f, 0.1f, 0.05f, 6), candle = Solid::Cylinder(0.08f, 0.07f, length, 5),
                light = Solid::Gem({0.075f, 0.19f, 0.075f}, 5, -0.35f);
    builder.AddObject(holder, foot + engine::up * 0.025f, Colour::FromHex("#B9A988"));
    builder.AddObject(candle, foot + engine::up * (length / 2), Colour::FromHex("#D9C9A8"));
    builder.AddObject(light, foot + engine::up * (length + 0.18f), Colour::FromHex(flame), flameGlow);
  }
}

}  // namespace world
