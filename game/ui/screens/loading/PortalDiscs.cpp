/*
 * Paints the portal around the element's origin, from back to front: glow, stone ring, gold,
 * turning discs and crystals. Around turns angles into points for all the shapes, which are flat
 * facets with colours worked out here. Nothing is kept between frames, as the discs' angles follow
 * from the clock alone. The constructor sets the values with which a StoneWall lights its blocks
 * when it finds this element as a lamp.
 */
#include "game/ui/screens/loading/PortalDiscs.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace ui {

using engine::Colour;
using engine::Vector2;

namespace {

// Clockwise from the top.
Vector2 Around(float radius, float degrees) {
  const float angle = degrees * engine::degreesToRadians;
  // Sine gives x and cosine gives y, so 0 degrees is (0, radius) at the top and 90 is (radius, 0)
  // on the right.
  return {radius * std::sin(angle), radius * std::cos(angle)};
}

std::array<Vector2, 12> TwelveCorners(float radius) {
  std::array<Vector2, 12> corners;
  // The 15 degrees put corners at 345 and 15, so a flat side is at the top. The stones of
  // PaintRing meet at the same angles.
  for (size_t i = 0; i < 12; ++i) corners[i] = Around(radius, 30 * static_cast<float>(i) + 15);
  return corners;
}

// A disc of facets in several shades of one colour.
struct Disc {
  float radius;
  int sides;
  // Has to be a whole number, or the disc jumps when the time in Paint starts over: in 360 s, 3
  // makes exactly 3 turns, but 2.5 would end half a turn off.
  float speed;  // degrees per second
  Colour colour;
};

// From large to small, because each disc is painted over the one before.
const Disc discs[] = {{117, 16, 3, Colour::FromHex("#6437D0")},
                      {83.5f, 14, -5, Colour::FromHex("#A06FFF")},
                      {45.5f, 12, 8, Colour::FromHex("#E1C8FF")}};

void PaintDisc(engine::Painter& painter, const Disc& disc, float turn) {
  constexpr float tones[] = {0.86f, 1, 0.93f, 0.88f, 1, 0.95f};
  const float step = 360 / static_cast<float>(disc.sides);
  std::array<Vector2, 16> outline;  // no disc has more sides
  for (int i = 0; i < disc.sides; ++i)
    outline[static_cast<size_t>(i)] = Around(disc.radius, turn + step * static_cast<float>(i));
  // Only the corners that were set: a disc with 12 sides leaves the last 4 places of the array
  // unused.
  painter.Fill(std::span(outline).first(static_cast<size_t>(disc.sides)), disc.colour);

  const float inside = disc.radius - painter.LocalUnitsPerPixel();  // keeps the smooth edge of the outline visible
  for (int i = 0; i < disc.sides; ++i) {
    // Neighbouring facets get different tones, also where the last one meets the first: with 16
    // sides, these are 0.88 and 0.86.
    const uint32_t tone = (disc.colour * tones[i % 6]).WithAlpha(1).ToBytes();
    const float from = turn + step * static_cast<float>(i);
    const engine::PaintVertex facet[] = {{.position = {}, .colour = tone},
                                         {.position = Around(inside, from), .colour = tone},
                                         {.position = Around(inside, from + step), .colour = tone}};
    painter.Triangles(facet);
  }
}

// A ring of twelve stones, lit from above and from both sides.
void PaintRing(engine::Painter& painter, float inner, float outer, Colour top, Colour bottom, Colour side) {
  const auto toneAt = [&](float degrees, float tone) {
    const Vector2 towards = Around(1, degrees);
    // Maps the height from -1..1 to 0..1: the top gets `top`, the foot gets `bottom`. At 90
    // degrees it is half of each, plus all of `side`.
    const Colour lit = Lerp(bottom, top, towards.y * 0.5f + 0.5f) + side * std::abs(towards.x);
    return (lit * tone).WithAlpha(1).ToBytes();
  };
  for (int i = 0; i < 12; ++i) {
    // The first stone spans -15 to 15 degrees, centred at the top. Every other stone is slightly
    // darker, so the joints can be seen.
    const float from = 30 * static_cast<float>(i) - 15, to = from + 30, tone = i % 2 ? 0.97f : 1;
    const engine::PaintVertex a{.position = Around(inner, from), .colour = toneAt(from, tone)},
        b{.position = Around(outer, from), .colour = toneAt(from, tone)},
        c{.position = Around(outer, to), .colour = toneAt(to, tone)},
        d{.position = Around(inner, to), .colour = toneAt(to, tone)};
    const engine::PaintVertex stone[] = {a, b, c, a, c, d};
    painter.Triangles(stone);
  }
}

void PaintCrystal(engine::Painter& painter, float degrees) {
  static const Colour facets[] = {Colour::FromHex("#CDB0FF"), Colour::FromHex("#B88CF2"), Colour::FromHex("#D9BCFF"),
                                  Colour::FromHex("#F4E8FF")};
  // `across` is `outwards` turned clockwise by a right angle. The crystal's tips lie 128 and 176
  // units from the centre, so it spans the stone ring.
  const Vector2 outwards = Around(1, degrees), across{outwards.y, -outwards.x}, middle = outwards * 152;
  const Vector2 tips[] = {middle + outwards * 24, middle + across * 13, middle - outwards * 24, middle - across * 13};
  painter.Fill(tips, facets[0]);
  // Each facet joins the middle to two neighbouring tips; the remainder leads the last one back to
  // the first tip.
  for (int i = 0; i < 4; ++i) {
    const uint32_t light = facets[i].ToBytes();
    const engine::PaintVertex facet[] = {{.position = middle, .colour = light},
                                         {.position = tips[i], .colour = light},
                                         {.position = tips[(i + 1) % 4], .colour = light}};
    painter.Triangles(facet);
  }
}

}  // namespace

void PortalDiscs::Describe(engine::Description<PortalDiscs>& d) {
  d.Inherit<Element>();
}

// StoneWall works these values into its vertices when it is built, so they have to be set before
// that. With this breadth, 300 units to the side count as 200, which leaves a strength of about
// 0.62, squared to 0.39.
PortalDiscs::PortalDiscs() {
  light = Colour{1.32f, 0.82f, 1.4f};
  reach = 530;
  breadth = 1.5f;
}

void PortalDiscs::Paint(engine::Painter& painter) const {
  static const Colour stoneTop = Colour::FromHex("#7367C0"), stoneFoot = Colour::FromHex("#332D69"),
                      warm{0.15f, 0.11f, 0.06f, 0}, rimTop = Colour::FromHex("#7F72CC"),
                      rimFoot = Colour::FromHex("#3A3472"), warmer{0.22f, 0.15f, 0.07f, 0},
                      goldTop = Colour::FromHex("#FAC25C"), goldFoot = Colour::FromHex("#B87524"),
                      glow = Colour::FromHex("#A070FF");
  painter.Glow({}, {300, 280}, glow * 0.12f);
  painter.Fill(TwelveCorners(182), rimTop, rimFoot);
  PaintRing(painter, 170, 181.5f, rimTop, rimFoot, warmer);
  PaintRing(painter, 125, 173, stoneTop, stoneFoot, warm);
  // Covers the ring's inner edge by 5 units and remains visible as a border around the largest
  // disc.
  painter.Fill(TwelveCorners(130), goldTop, goldFoot);

  // Starting over keeps the time precise. After 360 s, all discs are back where they began.
  const auto time = static_cast<float>(std::fmod(engine::Time::RealNow(), 360));
  for (const Disc& disc : discs) PaintDisc(painter, disc, disc.speed * time);
  painter.Glow({}, {120, 120}, glow * 0.35f);
  for (int i = 0; i < 6; ++i) PaintCrystal(painter, 60 * static_cast<float>(i));
}

}  // namespace ui
