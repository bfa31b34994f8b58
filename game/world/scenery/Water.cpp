#include "game/world/scenery/Water.h"

#include <numbers>

#include "engine/core/Time.h"
#include "engine/render/shapes/ModelSource.h"
#include "game/world/scenery/CellHash.h"

namespace world {

using engine::Matrix;
using engine::Vector2;
using engine::Vector3;

namespace {

engine::Mesh MakeGlint() {
  const engine::Solid glint[] = {
      engine::Solid::Sheet({{-0.5f, 0, 0}, {-0.1f, 0, 0.07f}, {0.5f, 0, 0.02f}, {0.1f, 0, -0.06f}})
          .Painted(engine::Colour::FromHex("#8CCBD6"), 0.3f)};
  return engine::MeshOf(glint, {.variation = 0.02f, .atFeet = 1, .atHeight = 1});
}

// How far the water is below the land. At 0.53, two rows of the bank's blocks meet. The water must not be at the same
// height, because it would flicker there.
constexpr float depth = 0.5f;

// Water rises and sinks like a sine curve, and also sways to the sides. In one direction, it sways more slowly, so that
// the movement looks less regular.
constexpr float slower = 0.7f;

// Returns how far the movement has got in a cell, as an angle in radians.
float PhaseIn(Vector2 cell) {
  // Floats would get too coarse if the time went on for ever. So it starts over when the waves have gone round 10
  // times. Nothing jumps, because the slower movement has then gone round exactly 7 times.
  constexpr float speed = 1.7f;
  constexpr double round = 2 * std::numbers::pi;
  const double time = std::fmod(speed * engine::Time::Now(), 10 * round);

  // Waves move to the northeast: the further a cell is in that direction, the later they get there.
  return cell.x * 0.5f + cell.y * 0.32f - static_cast<float>(time);
}

}  // namespace

Water::Water(const Stonework& stonework)
    : surfaces{MakeWaterSurface(1), MakeWaterSurface(2), MakeWaterSurface(3)},
      glint(MakeGlint()),
      bank(stonework.Cliff(BarrierType::Straight, 0)) {}

void Water::Draw(engine::DrawList& list, Vector2 cell, float ground) const {
  const float phase = PhaseIn(cell);

  // The top of a hump moves around its foot, in an ellipse. When it gets below the foot, the hump becomes a hollow.
  constexpr float height = 0.11f, sway = 0.16f;
  const Vector3 top{sway * std::cos(phase), height * std::sin(phase), sway * std::sin(phase * slower)};

  // The points of the surface have heights from -1 to 1. The top of a hump has the height 1. Points with the height 0.5
  // move half as far, and those with -1 in the opposite direction. For this, the matrix has `top` in its y column,
  // which says where a unit of height leads.
  Matrix placed = Matrix::FromTransform({cell.x, ground - depth, cell.y}, {});
  constexpr int y = 1;
  placed(0, y) = top.x;
  placed(1, y) = top.y;
  placed(2, y) = top.z;
  const WaterSurface& surface = surfaces[CellHash(cell) % surfaces.size()];
  list.Add(surface.model, placed, {.castsShadow = false});

  // A glint on the highest hump. It grows quickly as the hump rises, and is gone before that becomes a hollow.
  const float size = std::min(1.0f, 3 * std::sin(phase));
  if (size <= 0) return;
  const Vector3 above = placed.TransformPoint(surface.highestPoint) + engine::up * 0.01f;
  list.Add(glint, Matrix::FromTransform(above, {}, engine::one * size), {.castsShadow = false});
}

void Water::DrawBank(engine::DrawList& list, Vector2 cell, float ground, int turn) const {
  const float foot = ground - RoomGrid::FloorStep;  // the bank is a cliff, as high as a floor level
  const auto rotation = engine::Rotation::Euler(0, 90 * static_cast<float>(turn), 0);
  list.Add(bank, Matrix::FromTransform({cell.x, foot, cell.y}, rotation), {.castsShadow = false});
}

}  // namespace world
