#include "game/world/scenery/Bedrock.h"

#include <algorithm>
#include <array>
#include <limits>

#include "engine/core/Random.h"
#include "game/config/DungeonThemes.h"
#include "game/world/rooms/Side.h"
#include "game/world/scenery/CellHash.h"
#include "game/world/scenery/PieceBuilder.h"
#include "game/world/scenery/Stonework.h"
#include "game/world/scenery/Water.h"

namespace world {

using engine::Rect;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr int modelCount = 5;
constexpr float visibleDistance = 9;  // from the rooms; beyond it, everything is dark

// A flat block with a hump in the middle. Its edges are level, so that rotated copies fit together.
std::unique_ptr<engine::Model> MakeModel(const Stonework& stonework, int variant) {
  std::array<Vector3, 9> relief;
  for (int i = 0; i < 9; ++i) relief[static_cast<size_t>(i)] = Vector3(i % 3 - 1, 0, i / 3 - 1) * PieceBuilder::half;
  engine::Random random(variant + 1);
  Vector3& middle = relief[4];
  middle = {random.Range(-0.6f, 0.6f), random.Range(0.15f, 0.5f), random.Range(-0.6f, 0.6f)};
  return std::make_unique<engine::Model>(stonework.Top(relief, variant));
}

// Negative inside the room.
float DistanceFrom(const Rect& room, Vector2 position) {
  const Vector2 offset = position - room.Centre();
  return std::max(std::abs(offset.x) - room.width / 2, std::abs(offset.y) - room.height / 2);
}

}  // namespace

Bedrock::Bedrock() = default;
Bedrock::~Bedrock() = default;

void Bedrock::SetTheme(config::Theme theme) {
  const Stonework stonework(theme);
  models.clear();
  for (int i = 0; i < modelCount; ++i) models.push_back(MakeModel(stonework, i));
  water = config::HasRivers(theme) ? std::make_unique<Water>(stonework) : nullptr;
}

void Bedrock::Surround(std::vector<Rect> allRooms, float height) {
  rooms = std::move(allRooms);
  ground = height;
}

void Bedrock::Draw(engine::DrawList& list) {
  if (models.empty()) return;
  // Land is level with the floor of the rooms, and rock with what remains of a sunken wall.
  const bool isLand = water != nullptr;
  const float height = ground + (isLand ? 0.0f : 0.25f);
  for (const auto& [position, distance] : BlocksAround({list.focus.x, list.focus.z})) {
    const unsigned hash = CellHash(position);
    const engine::Model& model = *models[hash % modelCount];
    const float yaw = 90 * static_cast<float>(hash / modelCount % 4);
    // Blocks get darker with the distance, up to 1 where they can't be seen any more. Even next to a room, they are a
    // little darker than its floor, as if they were further away.
    constexpr float extraDistance = 2;
    const float darkness = (distance + extraDistance) / (visibleDistance + extraDistance);
    list.Add(model, engine::Matrix::FromTransform({position.x, height, position.y}, engine::Rotation::Euler(0, yaw, 0)),
             {.tint = list.light.fog.WithAlpha(darkness), .castsShadow = false});
  }
  if (water) DrawRivers(list);
}

// In the plains and the sunken market, a room has a river where other rooms have walls:
//
//    land | river | floor | river | land
//         '-------- room ---------'
//
// This draws water under the whole room. You only see it at the edge, where there is no floor. There, it also draws the
// banks of the land.
void Bedrock::DrawRivers(engine::DrawList& list) {
  for (const Vector2 position : CellsAround({list.focus.x, list.focus.z})) {
    const bool isInRoom = DistanceFromRooms(position) <= 0;
    if (!isInRoom) continue;
    water->Draw(list, position, ground);
    for (const Side side : {Side::North, Side::East, Side::South, Side::West}) {
      const Vector2 neighbour = position + SideToDir(side) * PieceBuilder::cell;
      const bool isLand = DistanceFromRooms(neighbour) > 0;
      const Side towardsRiver = OppositeSide(side);  // as seen from the neighbour
      if (isLand) water->DrawBank(list, neighbour, ground, towardsRiver);
    }
  }
}

const std::vector<Bedrock::Block>& Bedrock::BlocksAround(Vector2 hero) {
  blocks.clear();
  for (const Vector2 position : CellsAround(hero)) {
    const float distance = DistanceFromRooms(position);
    const bool isInRoom = distance <= 0;
    if (!isInRoom && distance < visibleDistance) blocks.push_back({position, distance});
  }
  return blocks;
}

// Returns the centres of the cells that can be on the screen, inside and outside of rooms.
const std::vector<Vector2>& Bedrock::CellsAround(Vector2 hero) {
  constexpr int reach = 6;  // in cells
  cells.clear();
  if (rooms.empty()) return cells;
  // The cells continue those of the hero's room, which is the nearest one. All rooms of the main path have the same
  // grid, but special rooms don't.
  const auto distance = [&](const Rect& room) { return DistanceFrom(room, hero); };
  const Vector2 corner = std::ranges::min_element(rooms, {}, distance)->Min();
  const auto centreOfCell = [](float value, float start) {
    const float index = std::floor((value - start) / PieceBuilder::cell);
    return start + (index + 0.5f) * PieceBuilder::cell;
  };
  const Vector2 centre{centreOfCell(hero.x, corner.x), centreOfCell(hero.y, corner.y)};
  for (int y = -reach; y <= reach; ++y) {
    for (int x = -reach; x <= reach; ++x) cells.push_back(centre + Vector2(x, y) * PieceBuilder::cell);
  }
  return cells;
}

// Returns the distance from the nearest room. It is negative inside a room.
float Bedrock::DistanceFromRooms(Vector2 position) const {
  float nearest = std::numeric_limits<float>::infinity();
  for (const Rect& room : rooms) nearest = std::min(nearest, DistanceFrom(room, position));
  return nearest;
}

}  // namespace world
