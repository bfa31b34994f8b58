/*
 * Draws a burning torch from flat shapes and makes its light waver. Each update computes one
 * flicker factor, which scales the painted glow and is also what Flicker returns, so the halo
 * brightens together with the lamp. Painting reads the clock itself and bends the flames with
 * sines of it.
 */
#include "game/ui/screens/loading/Torch.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"

namespace ui {

using engine::Colour;
using engine::Rect;
using engine::Vector2;

namespace {

// A flame: its highest and lowest point, and how far it bulges to each side at height `waist`.
struct Tongue {
  Vector2 top, bottom;
  float left, right, waist;
  Colour light, dark;
};

// Later tongues cover earlier ones, so the small pale core comes last.
const Tongue tongues[] = {
    {{-11.5f, 25}, {-9, -42}, 12, 8, -20, Colour::FromHex("#FFB75A"), Colour::FromHex("#F99A45")},
    {{11.5f, 15}, {9, -42}, 8, 12, -23, Colour::FromHex("#FFB052"), Colour::FromHex("#F6913F")},
    {{0, 33}, {0, -42}, 14, 14, -18, Colour::FromHex("#FFC36B"), Colour::FromHex("#FFA646")},
    {{0, 2}, {0, -42}, 8, 8, -28, Colour::FromHex("#FFE8A8"), Colour::FromHex("#FFDB7A")},
};

// Only the tip moves; the foot and the bulges stay in place. The two sines keep `height` between
// 0.87 and 1.13, so the third tongue, 75 high, ends between 23.25 and 42.75.
void PaintTongue(engine::Painter& painter, const Tongue& tongue, float time) {
  const float height = 1 + 0.08f * std::sin(time * 9) + 0.05f * std::sin(time * 23);
  const Vector2 top{tongue.top.x + 2.5f * std::sin(time * 5),
                    tongue.bottom.y + (tongue.top.y - tongue.bottom.y) * height};
  const float middle = (tongue.top.x + tongue.bottom.x) / 2;
  const Vector2 left{middle - tongue.left, tongue.waist}, right{middle + tongue.right, tongue.waist};
  // Both outlines share the line from top to bottom, so `lit` covers just the left part. It has to
  // be filled second, or the dark shape would hide it.
  const Vector2 whole[] = {top, right, tongue.bottom, left}, lit[] = {top, tongue.bottom, left};
  painter.Fill(whole, tongue.dark);
  painter.Fill(lit, tongue.light);
}

}  // namespace

void Torch::Describe(engine::Description<Torch>& d) {
  d.Inherit<Element>();
}

Torch::Torch() {
  light = Colour{1.9f, 1.02f, 0.12f};
}

void Torch::OnCreate() {
  phase = engine::Random::Cosmetic().Range(0, 10);
}

void Torch::OnUpdate() {
  const auto time = static_cast<float>(engine::Time::RealNow()) + phase;
  // Stays between 0.92 and 1.08.
  flicker = 1 + 0.05f * std::sin(time * 9) + 0.03f * std::sin(time * 21);
}

void Torch::Paint(engine::Painter& painter) const {
  static const Colour glow = Colour::FromHex("#FFB45A"), post = Colour::FromHex("#523B32"),
                      postFoot = Colour::FromHex("#3C2B27"), bowl = Colour::FromHex("#444B5F"),
                      bowlFoot = Colour::FromHex("#2D3449"), rim = Colour::FromHex("#F8CB78"),
                      rimFoot = Colour::FromHex("#CB9340");
  const auto time = static_cast<float>(engine::Time::RealNow()) + phase;
  painter.Glow({0, -12}, {85, 85}, glow * colour * (0.4f * flicker));
  painter.Fill(engine::CutCorners({-7, -129, 14, 66}, 3), post, postFoot);
  const Vector2 dish[] = {{-22, -49}, {22, -49}, {22, -60}, {15, -67}, {-15, -67}, {-22, -60}};
  painter.Fill(dish, bowl, bowlFoot);
  // The flames end at -42, behind the rim, which is painted afterwards from -49 to -41. Adding
  // top.x to the time lets the outer tongues sway differently from the middle ones.
  for (const Tongue& tongue : tongues) PaintTongue(painter, tongue, time + tongue.top.x);
  painter.Fill(engine::CutCorners({-26, -49, 52, 8}, 3), rim, rimFoot);
}

}  // namespace ui
