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

// How far the water is below the land. In the bank, two rows of blocks meet 0.53 below the land. If the water were at
// that height, it would flicker there.
constexpr float depth = 0.5f;

// The humps of the water rise, sink and sway like sine curves. From south to north, they sway at a slower pace, so that
// the movement looks less regular.
constexpr float slowPace = 0.7f;

// Returns the offset from the foot of a hump to its top. The top rises and sinks, and sways around the foot. While it
// is lower than the foot, the hump is a hollow. `phase` is the point that the movement has reached, as an angle in
// radians.
Vector3 TopOfHump(float phase) {
  constexpr float height = 0.11f, sway = 0.16f;
  return {sway * std::cos(phase), height * std::sin(phase), sway * std::sin(phase * slowPace)};
}

float PhaseAt(Vector2 position) {
  // The time starts over after 10 rounds, because large floats would be too coarse. Nothing jumps: at the slow pace,
  // these are exactly 7 rounds.
  constexpr float speed = 1.7f;  // radians per second
  constexpr double tenRounds = 10 * 2 * std::numbers::pi;
  const double time = std::fmod(speed * engine::Time::Now(), tenRounds);

  // Waves move to the northeast: the further a position is in that direction, the later they get there.
  return position.x * 0.5f + position.y * 0.32f - static_cast<float>(time);
}

}  // namespace

Water::Water(const Stonework& stonework)
    : surfaces{MakeWaterSurface(1), MakeWaterSurface(2), MakeWaterSurface(3)},
      glint(MakeGlint()),
      bank(stonework.Cliff(BarrierType::Straight, 0)) {}

void Water::Draw(engine::DrawList& list, Vector2 centre, float ground) const {
  const float phase = PhaseAt(centre);

  // The humps of the surface are upright, and up to 1 high. Hollows are up to 1 deep. The matrix scales and shears
  // both, so that humps lean towards `top`:
  //
  //   height of a point            1      0.5        0    -1
  //   offset from its foot now     top    top / 2    0    -top
  const Vector3 top = TopOfHump(phase);
  Matrix placed = Matrix::FromTransform({centre.x, ground - depth, centre.y}, {});
  constexpr int heightColumn = 1;  // a matrix multiplies this column by the height of a point
  placed(0, heightColumn) = top.x;
  placed(1, heightColumn) = top.y;
  placed(2, heightColumn) = top.z;
  const WaterSurface& surface = surfaces[CellHash(centre) % surfaces.size()];
  list.Add(surface.model, placed, {.castsShadow = false});

  // While the highest hump is up, there is a glint on it.
  const float size = std::min(1.0f, 3 * std::sin(phase));
  if (size <= 0) return;
  const Vector3 above = placed.TransformPoint(surface.highestPoint) + engine::up * 0.01f;
  list.Add(glint, Matrix::FromTransform(above, {}, engine::one * size), {.castsShadow = false});
}

void Water::DrawBank(engine::DrawList& list, Vector2 centre, float ground, Side side) const {
  const float foot = ground - RoomGrid::floorStep;  // the bank is a cliff, as high as a floor level
  const float yaw = 90 * static_cast<float>(side);  // the bank is built on the north side
  list.Add(bank, Matrix::FromTransform({centre.x, foot, centre.y}, engine::Rotation::Euler(0, yaw, 0)),
           {.castsShadow = false});
}

}  // namespace world
