#include "game/world/scenery/Water.h"

#include <numbers>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/shapes/ModelSource.h"
#include "game/world/scenery/PieceBuilder.h"

namespace world {

using engine::Colour;
using engine::Matrix;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr int surfaceCount = 3;
// How far the water is below the land. At 0.53, it would be level with the joint between two rows of the bank's blocks,
// and flicker.
constexpr float depth = 0.5f;

constexpr engine::Shading shading{.variation = 0.02f, .atFeet = 1, .atHeight = 1};

void AddPolygon(std::vector<Solid>& solids, std::vector<Vector3> corners, Colour colour, float glow = 0) {
  Solid polygon;
  polygon.facets.push_back(std::move(corners));
  polygon.convex = false;
  solids.push_back(std::move(polygon).Painted(colour, glow));
}

// Returns the mesh of a surface and its highest point. It is a square of 5 x 5 points. Those inside are moved at
// random, mostly up or down, to heights from -1 to 1. Those at the edges stay at 0, so that neighbouring cells fit
// together.
std::pair<engine::Mesh, Vector3> MakeSurface(int variant) {
  constexpr int side = 5;
  constexpr float distance = PieceBuilder::Cell / (side - 1);
  const auto at = [](int x, int z) { return static_cast<size_t>(x + z * side); };
  engine::Random random(variant + 1);
  std::array<Vector3, side * side> points;
  for (int z = 0; z < side; ++z) {
    for (int x = 0; x < side; ++x) {
      Vector3& point = points[at(x, z)];
      point = Vector3(x, 0, z) * distance - Vector3{PieceBuilder::Half, 0, PieceBuilder::Half};
      const bool isEdge = x == 0 || z == 0 || x == side - 1 || z == side - 1;
      if (!isEdge) point += {random.Range(-0.2f, 0.2f), random.Range(-1, 1), random.Range(-0.2f, 0.2f)};
    }
  }

  const Colour colours[] = {Colour::FromHex("#2A6A86"), Colour::FromHex("#255F7A"), Colour::FromHex("#2F7592"),
                            Colour::FromHex("#225871")};
  std::vector<Solid> triangles;
  for (int z = 0; z + 1 < side; ++z) {
    for (int x = 0; x + 1 < side; ++x) {
      const Vector3 a = points[at(x, z)], b = points[at(x, z + 1)], c = points[at(x + 1, z + 1)],
                    d = points[at(x + 1, z)];
      AddPolygon(triangles, {a, b, c}, colours[random.Next(4)]);
      AddPolygon(triangles, {a, c, d}, colours[random.Next(4)]);
    }
  }
  return {engine::MeshOf(triangles, shading), *std::ranges::max_element(points, {}, &Vector3::y)};
}

engine::Mesh MakeGlint() {
  std::vector<Solid> solids;
  AddPolygon(solids, {{-0.5f, 0, 0}, {-0.1f, 0, 0.07f}, {0.5f, 0, 0.02f}, {0.1f, 0, -0.06f}},
             Colour::FromHex("#8CCBD6"), 0.3f);
  return engine::MeshOf(solids, shading);
}

}  // namespace

unsigned CellHash(Vector2 cell) {
  return static_cast<unsigned>(std::lround(cell.x * 7 + cell.y * 13));
}

Water::Water(const Stonework& stonework) : glint(MakeGlint()), bank(stonework.Cliff(BarrierType::Straight, 0)) {
  for (int i = 0; i < surfaceCount; ++i) {
    const auto [mesh, highestPoint] = MakeSurface(i);
    surfaces.push_back({std::make_unique<engine::Model>(mesh), highestPoint});
  }
}

void Water::Draw(engine::DrawList& list, Vector2 position, float ground) const {
  // Floats would get coarse if the time went on for ever, so it starts over after 20 pi. By then, the movements below
  // have come round 10 times, and the slower one 7 times, so there is no jump.
  constexpr float speed = 1.7f, slower = 0.7f;
  const double time = std::fmod(speed * engine::Time::Now(), 20 * std::numbers::pi);
  // Each cell is a little ahead of the next one. That makes the waves move across the river.
  const float phase = position.x * 0.5f + position.y * 0.32f - static_cast<float>(time);

  // All points of the surface move together, as far as they are high: a point with the height 1 is drawn at `crest`,
  // one with 0.5 half as far out, and one with -1 on the opposite side. When `crest` sinks below 0, humps become
  // hollows.
  constexpr float height = 0.11f, sway = 0.16f;
  const Vector3 crest{sway * std::cos(phase), height * std::sin(phase), sway * std::sin(phase * slower)};
  Matrix placed = Matrix::FromTransform({position.x, ground - depth, position.y}, {});
  placed(0, 1) = crest.x;  // this column is where (0, 1, 0) gets to
  placed(1, 1) = crest.y;
  placed(2, 1) = crest.z;
  const Surface& surface = surfaces[CellHash(position) % surfaceCount];
  list.Add(*surface.model, placed, {.castsShadow = false});

  // A glint on the highest hump. It grows quickly as the hump rises, and is gone before that becomes a hollow.
  const float size = std::min(1.0f, 3 * std::sin(phase));
  if (size <= 0) return;
  const Vector3 above = placed.TransformPoint(surface.highestPoint) + engine::up * 0.01f;
  list.Add(glint, Matrix::FromTransform(above, {}, engine::one * size), {.castsShadow = false});
}

void Water::DrawBank(engine::DrawList& list, Vector2 position, float ground, int turn) const {
  const float foot = ground - RoomGrid::FloorStep;  // the bank is a cliff, as high as a floor level
  const auto rotation = engine::Rotation::Euler(0, 90 * static_cast<float>(turn), 0);
  list.Add(bank, Matrix::FromTransform({position.x, foot, position.y}, rotation), {.castsShadow = false});
}

}  // namespace world
