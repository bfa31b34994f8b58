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
const Colour hub = Colour::FromHex("#B8761E"), coin = Colour::FromHex("#FFDF8A");
const Colour sectors[] = {Colour::FromHex("#334A80"), Colour::FromHex("#55274A"), Colour::FromHex("#2E4478"),
                          Colour::FromHex("#5E421A")};
constexpr float half = WheelFace::step / 2, inner = 224;

std::vector<Vector2> Ring(float radius) {
  std::vector<Vector2> outline;
  for (int i = 0; i < WheelFace::places; ++i)
    outline.push_back(WheelFace::On(half + WheelFace::step * static_cast<float>(i), radius));
  return outline;
}

// Its right half is in shadow.
void PaintSector(engine::Painter& painter, int place) {
  const float middle = WheelFace::step * static_cast<float>(place);
  const Vector2 sector[] = {{}, WheelFace::On(middle - half, inner), WheelFace::On(middle + half, inner)};
  painter.Fill(sector, sectors[place % 4]);
  const Vector2 edge = (sector[1] + sector[2]) / 2;
  const Vector2 shade[] = {{}, edge, sector[2]};
  painter.Fill(shade, engine::colours::black.WithAlpha(0.12f));
}

void PaintStud(engine::Painter& painter, Vector2 at) {
  const Vector2 stud[] = {at + Vector2{-8, 0}, at + Vector2{0, 6}, at + Vector2{8, 0}, at + Vector2{0, -6}};
  painter.Fill(stud, light);
}

}  // namespace

void WheelFace::Describe(engine::Description<WheelFace>& d) {
  d.Inherit<engine::Element>();
}

Vector2 WheelFace::On(float angle, float radius) {
  const float turn = angle * std::numbers::pi_v<float> / 180;
  return {std::sin(turn) * radius, std::cos(turn) * radius};
}

void WheelFace::Paint(engine::Painter& painter) const {
  painter.Fill(Ring(250), dark);
  painter.Fill(Ring(246), rim);
  painter.Fill(Ring(226), dark);
  for (int place = 0; place < places; ++place) {
    PaintSector(painter, place);
    PaintStud(painter, On(half + step * static_cast<float>(place), 238));
  }
  painter.Fill(Ring(62), hub);
  painter.Fill(Ring(54), rim);
  painter.Fill(Ring(44), coin);
}

}  // namespace ui
