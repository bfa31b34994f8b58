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

constexpr int pointsPerSide = 5;  // of a cell
constexpr int surfaceCount = 3;
constexpr float depth = 0.5f;  // below the banks; level with the joint of their blocks, the water would flicker

constexpr engine::Shading shading{.variation = 0.02f, .atFeet = 1, .atHeight = 1};

void AddFacet(std::vector<Solid>& solids, std::vector<Vector3> corners, Colour colour, float glow = 0) {
  Solid facet;
  facet.facets.push_back(std::move(corners));
  facet.convex = false;
  solids.push_back(std::move(facet).Painted(colour, glow));
}

// Humps and hollows of height 1, with level edges. Water::Draw scales them to the height of the waves. Also returns the
// top of the highest hump.
std::pair<engine::Mesh, Vector3> MakeSurface(int variant) {
  const Colour colours[] = {Colour::FromHex("#2A6A86"), Colour::FromHex("#255F7A"), Colour::FromHex("#2F7592"),
                            Colour::FromHex("#225871")};
  engine::Random random(variant + 1);
  const auto at = [](int x, int z) { return static_cast<size_t>(x + z * pointsPerSide); };
  std::array<Vector3, pointsPerSide * pointsPerSide> grid;
  for (int z = 0; z < pointsPerSide; ++z) {
    for (int x = 0; x < pointsPerSide; ++x) {
      Vector3& point = grid[at(x, z)];
      point = Vector3(x, 0, z) * (PieceBuilder::Cell / (pointsPerSide - 1)) -
              Vector3{PieceBuilder::Half, 0, PieceBuilder::Half};
      const bool isInside = x > 0 && z > 0 && x < pointsPerSide - 1 && z < pointsPerSide - 1;
      if (isInside) point += {random.Range(-0.2f, 0.2f), random.Range(-1, 1), random.Range(-0.2f, 0.2f)};
    }
  }

  std::vector<Solid> solids;
  for (int z = 0; z + 1 < pointsPerSide; ++z) {
    for (int x = 0; x + 1 < pointsPerSide; ++x) {
      const Vector3 a = grid[at(x, z)], b = grid[at(x, z + 1)], c = grid[at(x + 1, z + 1)], d = grid[at(x + 1, z)];
      AddFacet(solids, {a, b, c}, colours[random.Next(4)]);
      AddFacet(solids, {a, c, d}, colours[random.Next(4)]);
    }
  }
  return {engine::MeshOf(solids, shading), *std::ranges::max_element(grid, {}, &Vector3::y)};
}

engine::Mesh MakeGlint() {
  std::vector<Solid> solids;
  AddFacet(solids, {{-0.5f, 0, 0}, {-0.1f, 0, 0.07f}, {0.5f, 0, 0.02f}, {0.1f, 0, -0.06f}}, Colour::FromHex("#8CCBD6"),
           0.3f);
  return engine::MeshOf(solids, shading);
}

}  // namespace

unsigned CellHash(Vector2 cell) {
  return static_cast<unsigned>(std::lround(cell.x * 7 + cell.y * 13));
}

Water::Water(const Stonework& stonework) : glint(MakeGlint()), bank(stonework.Cliff(BarrierType::Straight, 0)) {
  for (int i = 0; i < surfaceCount; ++i) {
    const auto [mesh, top] = MakeSurface(i);
    surfaces.push_back({std::make_unique<engine::Model>(mesh), top});
  }
}

void Water::Draw(engine::DrawList& list, Vector2 position, float height) const {
  constexpr float waveHeight = 0.11f, sway = 0.16f, speed = 1.7f;
  constexpr double wholeWaves = 20 * std::numbers::pi;  // after 10 waves, and 7 of the slower ones, both start over
  const auto passed = static_cast<float>(std::fmod(speed * engine::Time::Now(), wholeWaves));
  const float phase = position.x * 0.5f + position.y * 0.32f - passed;
  Matrix placed = Matrix::FromTransform({position.x, height - depth, position.y}, {});
  // The y axis of the model. Humps sway with it, and turn into hollows when it points down.
  placed(0, 1) = sway * std::cos(phase);
  placed(1, 1) = waveHeight * std::sin(phase);
  placed(2, 1) = sway * std::sin(phase * 0.7f);
  const Surface& surface = surfaces[CellHash(position) % surfaceCount];
  list.Add(*surface.model, placed, {.castsShadow = false});

  // A glint grows on the highest hump and shrinks again before the wave turns the hump into a hollow.
  const float size = std::min(1.0f, 3 * std::sin(phase));
  if (size <= 0) return;
  const Vector3 above = placed.TransformPoint(surface.top) + engine::up * 0.01f;
  list.Add(glint, Matrix::FromTransform(above, {}, engine::one * size), {.castsShadow = false});
}

void Water::DrawBank(engine::DrawList& list, Vector2 position, float height, int turn) const {
  const auto rotation = engine::Rotation::Euler(0, 90 * static_cast<float>(turn), 0);
  list.Add(bank, Matrix::FromTransform({position.x, height - RoomGrid::FloorStep, position.y}, rotation),
           {.castsShadow = false});
}

}  // namespace world
