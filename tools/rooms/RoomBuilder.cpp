#include "tools/rooms/RoomBuilder.h"

#include <cmath>

#include "engine/core/Random.h"
#include "game/config/DungeonThemes.h"
#include "tools/rooms/Furniture.h"
#include "tools/rooms/Masonry.h"
#include "tools/rooms/Packs.h"
#include "tools/rooms/Props.h"
#include "tools/rooms/RoomNavMesh.h"
#include "tools/rooms/Scan.h"

namespace rooms {

namespace {

constexpr float wallCentreY = 1.5f, wallHeight = 4;
constexpr float riverCentreY = -3, riverDepth = 2;  // so low that projectiles pass over it
constexpr float floorThickness = 2;

// The same on every machine, unlike std::hash.
int SeedOf(std::string_view name) {
  uint32_t seed = 2166136261;
  for (unsigned char letter : name) seed = (seed ^ letter) * 16777619;
  return static_cast<int>(seed & 0x7FFFFFFF);
}

void AddFloorCollider(world::RoomFile& room, engine::Vector2 centre, engine::Vector2 size, float top) {
  room.FloorColliders.push_back({{centre.x, top - floorThickness / 2, centre.y}, {size.x, floorThickness, size.y}});
}

// Colliders are boxes, which can't slope. So a stair or a bridge has several, one on top of the other. Each leaves a
// margin free at the lower end, and the higher it is, the wider the margin:
//
//                 ______
//          ______|______
//    _____|_____________     uphill -->
//   |___________________
void AddSlopeColliders(world::RoomFile& room, world::Cell cell) {
  using engine::Vector2;
  constexpr int steps = 5;
  constexpr float cellSize = world::RoomGrid::cellSize, stepLength = cellSize / steps;
  const world::StairInfo& slope = room.Grid.StairAt(cell);
  const Vector2 centre = room.Grid.Center(cell), uphill = slope.direction;

  // In a concave corner, the upper floor is on two sides. So each step has two boxes, one along each side.
  std::vector<Vector2> sides = {uphill};
  if (slope.type == world::BarrierType::Concave) sides = {{uphill.x, 0}, {0, uphill.y}};

  for (int step = 0; step < steps; ++step) {
    const float margin = stepLength * static_cast<float>(step);
    const float middleOfStep = margin + stepLength / 2 - cellSize / 2;  // from the centre of the cell
    const float top = room.Grid.GetHeightAtLocalPosition(centre + uphill * middleOfStep);
    for (const Vector2 side : sides) {
      const Vector2 size{cellSize - std::abs(side.x) * margin, cellSize - std::abs(side.y) * margin};
      AddFloorCollider(room, centre + side * (margin / 2), size, top);
    }
  }
}

void AddColliders(world::RoomFile& room) {
  for (const CellBlock& block : WallBlocks(room.Grid)) {
    const engine::Vector2 centre = block.Centre(room.Grid), size = block.Size();
    const bool isRiver = config::HasRivers(room.Theme);
    room.WallColliders.push_back({{centre.x, isRiver ? riverCentreY : wallCentreY, centre.y},
                                  {size.x, isRiver ? riverDepth : wallHeight, size.y}});
  }
  for (const CellBlock& block : FloorBlocks(room.Grid)) {
    const engine::Vector2 centre = block.Centre(room.Grid);
    AddFloorCollider(room, centre, block.Size(), room.Grid.GetHeightAtLocalPosition(centre, flatStairs));
  }
  for (const world::Cell cell : room.Grid.Cells()) {
    if (room.Grid.StairAt(cell).state != world::StairInfo::State::None) AddSlopeColliders(room, cell);
  }
}

}  // namespace

BuiltRoom BuildRoom(const Blueprint& blueprint) {
  engine::Random random(SeedOf(blueprint.file.stem().string()));
  auto room = std::make_shared<world::RoomFile>();
  room->Name = blueprint.name;
  room->Theme = blueprint.theme;
  room->Type = blueprint.type;
  room->Grid = ScanBlueprint(blueprint);
  room->Doors = FindDoors(room->Grid);
  room->SetRotations();
  AddColliders(*room);
  engine::Mesh stone = BuildStone(room->Grid, room->Theme, random);
  if (!config::HasRivers(room->Theme)) room->Walls = SinkingWalls(room->Grid);
  Furniture(blueprint, *room, stone, random).Place();
  room->Model = std::make_unique<engine::Model>(stone);
  for (const world::Door& door : room->Doors) {
    const engine::Vector2 out = world::SideToDir(door.Side);
    room->Decorations.push_back({FindDecoration(room->Theme, "DoorMist"),
                                 {door.LocalPosition.x, door.Height, door.LocalPosition.y},
                                 engine::Rotation::Look({out.x, 0, out.y})});
  }

  BuiltRoom built{room, std::move(stone), BakeRoom(*room)};
  PlacePacks(blueprint, engine::NavMesh(built.navigation), *room, random);
  return built;
}

}  // namespace rooms
