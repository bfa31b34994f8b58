#include "game/world/scenery/Bedrock.h"

#include <algorithm>
#include <array>

#include "engine/core/Random.h"
#include "game/config/FloorThemes.h"
#include "game/world/rooms/Side.h"
#include "game/world/scenery/PieceBuilder.h"
#include "game/world/scenery/Stonework.h"
#include "game/world/scenery/Water.h"

namespace world {

using engine::Rect;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr int modelCount = 5;
constexpr float darkness = 9;  // depth at which nothing is visible any more

// Its edges are level, so that rotated copies fit together.
std::unique_ptr<engine::Model> MakeModel(const Stonework& stonework, int variant) {
  engine::Random random(variant + 1);
  std::array<Vector3, 9> relief;
  for (int i = 0; i < 9; ++i) relief[static_cast<size_t>(i)] = Vector3(i % 3 - 1, 0, i / 3 - 1) * PieceBuilder::Half;
  relief[4] = {random.Range(-0.6f, 0.6f), random.Range(0.15f, 0.5f), random.Range(-0.6f, 0.6f)};
  return std::make_unique<engine::Model>(stonework.Top(relief, variant));
}

}  // namespace

Bedrock::Bedrock() = default;
Bedrock::~Bedrock() = default;

void Bedrock::SetTheme(config::LevelClass theme) {
  const Stonework stonework(theme);
  models.clear();
  for (int i = 0; i < modelCount; ++i) models.push_back(MakeModel(stonework, i));
  water = config::HasRivers(theme) ? std::make_unique<Water>(stonework) : nullptr;
}

void Bedrock::Surround(std::vector<Rect> allRooms, float height) {
  rooms = std::move(allRooms);
  ground = height;
}

// All rooms are aligned to one grid of cells.
const std::vector<Vector2>& Bedrock::CellsAround(Vector2 middle) {
  constexpr int reach = 6;  // in cells; anything farther away is off screen
  cells.clear();
  if (rooms.empty()) return cells;
  const Vector2 origin = rooms.front().Min();
  const auto cellCentre = [&](float value, float start) {
    return start + (std::floor((value - start) / PieceBuilder::Cell) + 0.5f) * PieceBuilder::Cell;
  };
  const Vector2 centre{cellCentre(middle.x, origin.x), cellCentre(middle.y, origin.y)};
  for (int y = -reach; y <= reach; ++y) {
    for (int x = -reach; x <= reach; ++x) cells.push_back(centre + Vector2(x, y) * PieceBuilder::Cell);
  }
  return cells;
}

// Negative inside a room.
float Bedrock::DepthAt(Vector2 position) const {
  float depth = darkness;
  for (const Rect& room : rooms) {
    const Vector2 offset = position - room.Centre();
    depth = std::min(depth, std::max(std::abs(offset.x) - room.width / 2, std::abs(offset.y) - room.height / 2));
  }
  return depth;
}

const std::vector<Bedrock::Stone>& Bedrock::StonesAround(Vector2 middle) {
  stones.clear();
  for (const Vector2 position : CellsAround(middle)) {
    const float depth = DepthAt(position);
    if (depth > 0 && depth < darkness) stones.push_back({position, depth});
  }
  return stones;
}

void Bedrock::Draw(engine::DrawList& list) {
  constexpr float shade = 2;                // makes it a little darker than the rooms, even at their edges
  const float sill = water ? 0.0f : 0.25f;  // height of what remains of a sunken wall
  if (models.empty()) return;
  for (const auto& [position, depth] : StonesAround({list.focus.x, list.focus.z})) {
    const unsigned hash = CellHash(position);
    const auto rotation = engine::Rotation::Euler(0, static_cast<float>(hash / modelCount % 4) * 90, 0);
    const float dark = (depth + shade) / (darkness + shade);
    list.Add(*models[hash % modelCount],
             engine::Matrix::FromTransform({position.x, ground + sill, position.y}, rotation),
             {.tint = list.light.fog.WithAlpha(dark), .castsShadow = false});
  }
  if (water) DrawRivers(list);
}

// Rivers run along the edges of the rooms, and under their floors too.
void Bedrock::DrawRivers(engine::DrawList& list) {
  for (const Vector2 position : CellsAround({list.focus.x, list.focus.z})) {
    if (DepthAt(position) > 0) continue;
    water->Draw(list, position, ground);
    for (int turn = 0; turn < 4; ++turn) {
      const Vector2 neighbour = position + Turned({0, PieceBuilder::Cell}, turn);
      if (DepthAt(neighbour) > 0) water->DrawBank(list, neighbour, ground, turn + 2);
    }
  }
}

}  // namespace world
