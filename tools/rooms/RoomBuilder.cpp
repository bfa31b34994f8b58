#include "tools/rooms/RoomBuilder.h"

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

void AddColliders(world::RoomFile& room) {
  for (const CellBlock& block : WallBlocks(room.Grid)) {
    const engine::Vector2 centre = block.Centre(room.Grid), size = block.Size();
    const bool isRiver = config::HasRivers(room.Theme);
    room.WallColliders.push_back({{centre.x, isRiver ? riverCentreY : wallCentreY, centre.y},
                                  {size.x, isRiver ? riverDepth : wallHeight, size.y}});
  }
  for (const CellBlock& block : FloorBlocks(room.Grid)) {
    const engine::Vector2 centre = block.Centre(room.Grid), size = block.Size();
    const float top = room.Grid.GetHeightAtLocalPosition(centre, flatStairs);
    room.FloorColliders.push_back({{centre.x, top - floorThickness / 2, centre.y}, {size.x, floorThickness, size.y}});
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
