/*
 * Paints the wheel as filled shapes, from the outside in, where each ring covers the middle of the
 * one before. Outlines, sectors and studs get their points from PositionAt, so they agree on the
 * angles: sector n is centred at n * step, and its borders are half a step to either side.
 */
#include "game/ui/screens/wheel/WheelFace.h"

#include <cmath>
#include <numbers>

#include "engine/render/drawing/Painter.h"
#include "engine/scene/Description.h"

namespace ui {

using engine::Colour;
using engine::Vector2;

namespace {

const Colour rim = Colour::FromHex("#F0B643"), dark = Colour::FromHex("#2A1B12"), light = Colour::FromHex("#FFF1CC");
const Colour hub = Colour::FromHex("#B8761E");
const Colour sectors[] = {Colour::FromHex("#334A80"), Colour::FromHex("#55274A"), Colour::FromHex("#2E4478"),
                          Colour::FromHex("#5E421A")};
constexpr float half = WheelFace::step / 2, inner = 224;

// The corners are on the borders between sectors, at 15, 45, 75 degrees and so on, so the straight
// edges run parallel to those of the sectors.
std::vector<Vector2> Ring(float radius) {
  std::vector<Vector2> outline;
  for (int i = 0; i < WheelFace::sectorCount; ++i)
    outline.push_back(WheelFace::PositionAt(half + WheelFace::step * static_cast<float>(i), radius));
  return outline;
}

// Its right half is in shadow.
void PaintSector(engine::Painter& painter, int sector) {
  const float middle = WheelFace::step * static_cast<float>(sector);
  const Vector2 corners[] = {
      {}, WheelFace::PositionAt(middle - half, inner), WheelFace::PositionAt(middle + half, inner)};
  // Twelve is a multiple of four, so the last sector also differs from the first.
  painter.Fill(corners, sectors[sector % 4]);
  const Vector2 edge = (corners[1] + corners[2]) / 2;
  const Vector2 shade[] = {{}, edge, corners[2]};
  painter.Fill(shade, engine::colours::black.WithAlpha(0.12f));
}

void PaintStud(engine::Painter& painter, Vector2 centre) {
  const Vector2 stud[] = {centre + Vector2{-8, 0}, centre + Vector2{0, 6}, centre + Vector2{8, 0},
                          centre + Vector2{0, -6}};
  painter.Fill(stud, light);
}

}  // namespace

void WheelFace::Describe(engine::Description<WheelFace>& d) {
  d.Inherit<engine::Element>();
}

Vector2 WheelFace::PositionAt(float angle, float radius) {
  const float turn = angle * std::numbers::pi_v<float> / 180;
  // Sine for x and cosine for y put 0 degrees at the top, and 90 at the right.
  return {std::sin(turn) * radius, std::cos(turn) * radius};
}

void WheelFace::Paint(engine::Painter& painter) const {
  painter.Fill(Ring(250), dark);
  painter.Fill(Ring(246), rim);
  painter.Fill(Ring(226), dark);
  for (int sector = 0; sector < sectorCount; ++sector) {
    PaintSector(painter, sector);
    // At 238, a stud sits on the golden band, which is visible from 226 to 246.
    PaintStud(painter, PositionAt(half + step * static_cast<float>(sector), 238));
  }
  // Small and plain, because players would click on anything that looks like a button here.
  painter.Fill(Ring(30), dark);
  painter.Fill(Ring(26), rim);
  painter.Fill(Ring(14), hub);
}

}  // namespace ui
