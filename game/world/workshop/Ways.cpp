/*
 * Builds the ways that lead over the floors of rooms: rails, a carpet, a gutter or a stream of
 * ice, depending on the theme. Piece, Crossing and End each start a mason with the variant as
 * seed, let the helpers for the theme lay their sheets and bars, and turn the solids into a mesh.
 * A piece runs along z up to the edge of the cell at +z, where the next one joins, and a crossing
 * lies around the middle of the cell. Sheets that overlap lie a few thousandths apart in height,
 * so that it is clear which one is seen.
 */
#include "game/world/workshop/Ways.h"

#include "engine/render/shapes/Figure.h"
#include "game/world/workshop/Mason.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Mesh;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float half = Mason::Cell / 2;
// In AddSlab a slab lies up to 0.015 high at its middle, and in a cell of 3 units its tilt lifts a
// corner by about 0.014 more. That makes 0.029, so 0.035 clears it.
constexpr float height = 0.035f;  // above the highest slab
constexpr engine::Shading shading{0.03f, 1, 1, 1};

// Draws one factor for each call, so neighbouring sheets differ in shade. Above 1 it lightens the
// colour.
Colour Worn(Mason& mason, const char* colour, float darkest, float lightest) {
  return Colour::FromHex(colour) * mason.random.Range(darkest, lightest);
}

// The rim of something round, its corners as far from even as it is old.
std::vector<Vector2> Round(Mason& mason, float radius, int corners, float wear) {
  std::vector<Vector2> outline;
  for (int i = 0; i < corners; ++i) {
    // The half step puts a side, not a corner, towards +z: four corners give a square along the
    // axes. Wear changes only the distance, never the angle, so the corners stay in order; with
    // 0.22 they lie between 78 and 100 percent of the radius.
    const Vector3 way = Rotation::Euler(0, 360.0f * (static_cast<float>(i) + 0.5f) / static_cast<float>(corners), 0) *
                        engine::forward * (radius * mason.random.Range(1 - wear, 1));
    outline.emplace_back(way.x, way.z);
  }
  return outline;
}

// The height is counted from y = 0, so callers add their own to the height of the way.
void AddDisc(Mason& mason, float radius, int corners, float above, Colour colour, float glow = 0) {
  mason.AddSheet(Round(mason, radius, corners, 0), above, colour, glow);
}

void AddBar(Mason& mason, Vector3 size, Vector3 centre, Colour colour, float yaw = 0) {
  mason.solids.push_back(Solid::Box(size, 0)
                             .Placed(Matrix::Placed(centre, Rotation::Euler(0, yaw, 0)))
                             .Painted(colour)
                             .Facing(engine::up));
}

// Rails

constexpr const char *steel = "#7C889C", *sleeper = "#5F4637", *iron = "#39415A", *rim = "#6F7B9A", *brass = "#B98A34";
// Half of the distance: the rails lie at -0.46 and 0.46.
constexpr float gauge = 0.46f;

void AddRail(Mason& mason, float x, float from, float to) {
  mason.solids.push_back(Solid::Box({0.09f, 0.1f, to - from}, 0.02f)
                             .Placed(Matrix::Placed({x, height + 0.02f, (from + to) / 2}, {}))
                             .Painted(Worn(mason, steel, 0.88f, 1.06f)));
}

void AddRails(Mason& mason, float from) {
  constexpr float distance = 0.5f;
  // Starts half a distance before the edge, so that the gap to the first sleeper of the next cell
  // is again 0.5. In a cell of 3 units they lie at 1.25, 0.75 and so on.
  for (float z = half - distance / 2; z > from; z -= distance) {
    if (mason.random.Next(9) == 0) continue;  // somebody needed it
    // The top of a sleeper is just at the height of the way, and the rails are sunk 0.03 into it.
    AddBar(mason, {mason.random.Range(1.3f, 1.55f), 0.1f, 0.23f},
           {mason.random.Range(-0.06f, 0.06f), height - 0.05f, z}, Worn(mason, sleeper, 0.85f, 1.1f),
           mason.random.Range(-5, 5));
  }
  for (float x : {-gauge, gauge}) AddRail(mason, x, from, half);
}

void AddTurntable(Mason& mason) {
  // The discs get smaller and higher, so each leaves a ring of the one below in sight.
  AddDisc(mason, Ways::CrossingReach + 0.1f, 12, height - 0.005f, Colour::FromHex(rim) * 0.8f);
  AddDisc(mason, Ways::CrossingReach - 0.04f, 12, height, Colour::FromHex(iron) * 0.85f);
  for (float x : {-gauge, gauge}) AddRail(mason, x, -0.84f, 0.84f);
  AddDisc(mason, 0.2f, 6, height + 0.01f, Colour::FromHex(brass));
}

// A carpet

constexpr const char *carpet = "#4B4070", *border = "#A8946A";
constexpr float carpetWidth = 0.82f, borderWidth = 0.1f;

// From must lie before the edge of the cell, or nothing is laid.
void AddCarpet(Mason& mason, float from) {
  for (float z = from; z < half - 0.01f;) {
    // Strips of 0.75, but the last takes whatever is less than 1, so no short remnant is left
    // over. From 0 to 1.5 there are two: to 0.75 and to 1.5.
    const float end = half - z < 1 ? half : z + 0.75f;
    mason.AddSheet({{-carpetWidth, z}, {-carpetWidth, end}, {carpetWidth, end}, {carpetWidth, z}}, height,
                   Worn(mason, carpet, 0.9f, 1.1f));
    for (float side : {-1.0f, 1.0f}) {
      if (mason.random.Next(6) == 0) continue;  // worn off
      // The border runs from 0.62 to 0.72, which leaves 0.1 of the carpet outside it.
      const float inner = side * (carpetWidth - 2 * borderWidth), outer = side * (carpetWidth - borderWidth);
      mason.AddSheet({{inner, z}, {inner, end}, {outer, end}, {outer, z}}, height + 0.006f,
                     Worn(mason, border, 0.75f, 1));
    }
    z = end;
  }
}

void AddFringe(Mason& mason) {
  // Triangles with a base of 0.24, side by side over the width of the carpet. Their points hang
  // towards -z, away from the piece that begins at 0.
  for (float x = -carpetWidth + 0.12f; x < carpetWidth; x += 0.24f) {
    const float length = mason.random.Range(0.1f, 0.55f);
    mason.AddSheet({{x - 0.12f, 0}, {x + 0.12f, 0}, {x + mason.random.Range(-0.08f, 0.08f), -length}}, height,
                   Worn(mason, carpet, 0.8f, 1));
  }
}

// Each disc lies 0.006 above the last. The second is at 0.009 and so covers the border of carpets
// that run in, which lies at 0.006.
void AddMedallion(Mason& mason) {
  AddDisc(mason, Ways::CrossingReach + 0.22f, 8, height + 0.003f, Colour::FromHex(carpet) * 0.95f);
  AddDisc(mason, Ways::CrossingReach + 0.06f, 8, height + 0.009f, Colour::FromHex(border) * 0.85f);
  AddDisc(mason, Ways::CrossingReach - 0.06f, 8, height + 0.015f, Colour::FromHex(carpet) * 1.05f);
  AddDisc(mason, 0.42f, 4, height + 0.021f, Colour::FromHex(border));
  AddDisc(mason, 0.24f, 4, height + 0.027f, Colour::FromHex(carpet) * 0.8f);
}

// A gutter

constexpr const char *edge = "#5E8079", *water = "#3F6846", *foam = "#6C9A68", *depth = "#1E3028";
constexpr float gutterWidth = 0.42f, waterGlow = 0.05f;

// Lies 0.015 deeper than the other ways, so that the stones of the edge rise above it.
void AddWater(Mason& mason, const std::vector<Vector2>& outline, float glow) {
  mason.AddSheet(outline, height - 0.015f, Worn(mason, water, 0.84f, 1.14f), glow);
}

void AddGutter(Mason& mason, float from) {
  for (float z = from; z < half - 0.01f;) {
    const float end = half - z < 1 ? half : z + 0.75f, slant = mason.random.Range(-0.3f, 0.3f);
    // A slanting line parts each section into two halves, and the second glows more. The slant is
    // drawn anew for each section.
    AddWater(mason, {{-gutterWidth, z}, {-gutterWidth, end}, {slant, end}, {-slant, z}}, waterGlow);
    AddWater(mason, {{-slant, z}, {slant, end}, {gutterWidth, end}, {gutterWidth, z}}, waterGlow * 1.6f);
    if (mason.random.Next(2) == 0) {  // it breaks at a stone of the edge
      const float side = mason.random.Next(2) == 0 ? -1 : 1, inner = side * mason.random.Range(-0.1f, 0.15f);
      // The foam starts at the edge and ends in a point near the middle of the gutter, at most 0.7
      // into the section, which is usually 0.75 long.
      const float begin = z + mason.random.Range(0.1f, 0.3f), reach = begin + mason.random.Range(0.2f, 0.4f);
      mason.AddSheet({{side * gutterWidth, begin}, {inner, reach}, {side * gutterWidth, begin + 0.12f}},
                     height - 0.012f, Colour::FromHex(foam), waterGlow);
    }
    for (float side : {-1.0f, 1.0f}) {
      const float inner = side * (gutterWidth - 0.08f), outer = side * gutterWidth;
      // A dark strip along the edge, above both the water and the foam, so it covers the root of
      // the foam.
      mason.AddSheet({{inner, z}, {inner, end}, {outer, end}, {outer, z}}, height - 0.01f, Colour::FromHex(depth));
      const float width = mason.random.Range(0.2f, 0.26f);
      AddBar(mason, {width, 0.12f, end - z - 0.03f},
             {side * (gutterWidth + width / 2), mason.random.Range(-0.025f, 0), (z + end) / 2},
             Worn(mason, edge, 0.85f, 1.05f), mason.random.Range(-2, 2));
    }
    z = end;
  }
}

void AddBasin(Mason& mason) {
  AddDisc(mason, Ways::CrossingReach + 0.16f, 8, height + 0.005f, Colour::FromHex(edge) * 0.95f);
  AddDisc(mason, Ways::CrossingReach - 0.08f, 8, height + 0.01f, Colour::FromHex(water) * 0.8f, waterGlow);
  for (float x : {-0.6f, -0.3f, 0.0f, 0.3f, 0.6f}) {
    // The length of a chord, so that the bars end on a circle: 1.83 in the middle, 1.39 at 0.6.
    // The places must stay below 0.91, or the root would be of a negative number.
    const float length = 2 * std::sqrt(0.84f - x * x);
    AddBar(mason, {0.1f, 0.06f, length}, {x, height + 0.015f, 0}, Colour::FromHex(iron) * 1.1f);
  }
  // Lies 0.007 higher than the bars it crosses.
  AddBar(mason, {1.7f, 0.06f, 0.1f}, {0, height + 0.022f, 0}, Colour::FromHex(iron) * 1.2f);
}

// Ice

constexpr const char *ice = "#6F9CCB", *crack = "#C4DDF4";
constexpr float streamWidth = 0.62f;

void AddCrack(Mason& mason, Vector2 from, Vector2 to) {
  // At right angles to the crack and 0.022 long: the triangle is 0.044 wide where it starts and
  // runs out to a point. The two ends must differ, or it has no direction.
  const Vector2 way = to - from, aside = engine::Normalized(Vector2(way.y, -way.x)) * 0.022f;
  mason.AddSheet({from - aside, to, from + aside}, height + 0.008f, Colour::FromHex(crack), 0.08f);
}

void AddStream(Mason& mason, float from) {
  float left = -streamWidth, right = streamWidth;
  for (float z = from; z < half - 0.01f;) {
    const float end = half - z < 1 ? half : z + 0.75f;
    // The banks wander within the cell but come back to the fixed width at its edge, so that the
    // next piece fits on. Comparing with == works because end is set to half itself in the last
    // section.
    const float nextLeft = end == half ? -streamWidth : mason.random.Range(-0.95f, -0.45f),
                nextRight = end == half ? streamWidth : mason.random.Range(0.45f, 0.95f);
    mason.AddSheet({{left, z}, {nextLeft, end}, {nextRight, end}}, height, Worn(mason, ice, 0.8f, 1));
    mason.AddSheet({{left, z}, {nextRight, end}, {right, z}}, height, Worn(mason, ice, 0.8f, 1));
    if (mason.random.Next(2) == 0)
      AddCrack(mason, {mason.random.Range(-0.4f, 0.4f), z + 0.1f}, {mason.random.Range(-0.4f, 0.4f), end});
    // The next section starts at the corners where this one ended, which leaves no gap in the ice.
    left = nextLeft;
    right = nextRight;
    z = end;
  }
}

void AddPond(Mason& mason) {
  // Nine corners, and each side of the shore makes a triangle with a middle that is a little off
  // the centre.
  const auto shore = Round(mason, Ways::CrossingReach + 0.5f, 9, 0.22f);
  const Vector2 middle{mason.random.Range(-0.3f, 0.3f), mason.random.Range(-0.3f, 0.3f)};
  for (size_t i = 0; i < shore.size(); ++i) {
    // The remainder leads from the last corner back to the first and closes the ring. At 0.004 the
    // pond covers the ice of streams that run into it.
    mason.AddSheet({middle, shore[i], shore[(i + 1) % shore.size()]}, height + 0.004f, Worn(mason, ice, 0.8f, 1.02f));
    if (i % 2 == 0) AddCrack(mason, middle, shore[i] * mason.random.Range(0.5f, 0.9f));
  }
}

}  // namespace

// The theme picks what is laid, and those not named get rails. PaletteOf comes first and throws
// for a theme without stone.
Mesh Ways::Piece(float from, int variant) const {
  using enum config::LevelClass;
  Mason mason(PaletteOf(theme), variant);
  if (theme == Catacomb)
    AddCarpet(mason, from);
  else if (theme == Sewers)
    AddGutter(mason, from);
  else if (theme == IceCave)
    AddStream(mason, from);
  else
    AddRails(mason, from);
  return engine::MeshOf(mason.solids, shading);
}

// Takes no directions: the same piece serves however many ways meet there, since it is laid around
// the middle.
Mesh Ways::Crossing(int variant) const {
  using enum config::LevelClass;
  Mason mason(PaletteOf(theme), variant);
  if (theme == Catacomb)
    AddMedallion(mason);
  else if (theme == Sewers)
    AddBasin(mason);
  else if (theme == IceCave)
    AddPond(mason);
  else
    AddTurntable(mason);
  return engine::MeshOf(mason.solids, shading);
}

Mesh Ways::End(int variant) const {
  using enum config::LevelClass;
  // Water and ice end in the same basin or pond that marks a crossing.
  if (theme == Sewers || theme == IceCave) return Crossing(variant);
  Mason mason(PaletteOf(theme), variant);
  if (theme == Catacomb)
    AddFringe(mason);
  else
    AddBar(mason, {1.6f, 0.12f, 0.24f}, {0, height + 0.04f, -0.08f}, Worn(mason, sleeper, 0.9f, 1.1f));
  return engine::MeshOf(mason.solids, shading);
}

}  // namespace world
