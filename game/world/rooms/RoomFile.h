#pragma once
#include <array>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Rect.h"
#include "engine/render/seen/StoneView.h"
#include "engine/render/shapes/Model.h"
#include "game/config/LevelClass.h"
#include "game/world/rooms/RoomGrid.h"
#include "game/world/rooms/RoomItemPlaceholder.h"
#include "game/world/rooms/RoomRotation.h"

namespace world {

// Flags: a maze room is a boss room too, and a tower room a bonus room.
enum class RoomTypes { Common = 0, Boss = 1, Bonus = 2, Maze = 5, Tower = 10 };

constexpr bool Has(RoomTypes type, RoomTypes flags) {
  return (static_cast<int>(type) & static_cast<int>(flags)) == static_cast<int>(flags);
}

// Where a pack of monsters waits. All positions are in the room's own frame.
struct MonsterPlaces {
  engine::Vector2 position;
  std::vector<engine::Vector2> positions, zergPositions;
  bool attachedToDoors = false;  // used only when the hero comes in by one of these
  std::vector<int> doorsAttached;
  MEMBERS(position, positions, zergPositions, attachedToDoors, doorsAttached)
};

// A second pack that belongs to a main one.
struct AdditionalMonsterPlaces {
  engine::Vector2 position;
  std::vector<engine::Vector2> positions;
  int mainSpawnId = -1;
  MEMBERS(position, positions, mainSpawnId)
};

// A copy of a template that belongs to the room itself: a torch, a banner, a pillar.
struct RoomDecoration {
  std::string path;  // of the template
  engine::Vector3 position;
  engine::Rotation rotation;
  float scale = 1;
  MEMBERS(path, position, rotation, scale)
};

// A light without a thing of its own. Those of torches and braziers come with their templates.
struct RoomLamp {
  engine::Vector3 position;
  engine::Colour colour;
  float strength = 1, radius = 5;
  MEMBERS(position, colour, strength, radius)
};

// A room as the workshop has built it from its drawing, one file each. It is read once and shared by all copies of the
// room; nothing in it changes in play. Its rotations and doors are pointed to, so it is never copied.
struct RoomFile {
  RoomFile() = default;
  RoomFile(const RoomFile&) = delete;

  std::string Name;  // "mineshaft_room_end_MIN": those with MIN in their name may stand in a row
  config::LevelClass LevelTheme{};
  RoomTypes Type{};
  RoomGrid Grid;
  std::vector<Door> Doors;  // of rotation 0

  std::vector<engine::Box> WallColliders;   // obstacles for whoever moves, and for rays
  std::vector<engine::Box> FloorColliders;  // what broken things come to rest on

  engine::Vector2 PlayerSpawn;
  std::vector<MonsterPlaces> Spawns;
  std::vector<AdditionalMonsterPlaces> AdditionalSpawns;
  std::vector<RoomItemPlaceholder> Items;

  std::vector<RoomDecoration> Decorations;
  std::vector<RoomLamp> Lamps;
  engine::Mesh Mesh;  // floor, walls, stairs and cliffs in one; empty once the file has been read
  std::vector<engine::StoneView::Wall> Walls;  // the parts of the mesh after the first
  std::unique_ptr<engine::Model> Model;

  // What follows from the grid and the doors, to be called once they are complete; reading a file does it.
  void SetRotations();
  std::array<RoomRotation, 4> Rotations;

  MEMBERS(Name, LevelTheme, Type, Grid, Doors, WallColliders, FloorColliders, PlayerSpawn, Spawns, AdditionalSpawns,
          Items, Decorations, Lamps, Mesh, Walls)
};

void WriteRoomFile(const RoomFile& room, const std::filesystem::path& file);
std::shared_ptr<const RoomFile> ReadRoomFile(const std::filesystem::path& file);

// Where the room's navigation mesh lies below the built content.
std::string NavGraphPath(const RoomFile& room);

// A room by its place below the built rooms, without ending: "mineshaft/mineshaft_room_end_MIN". Read when first asked
// for, kept as long as somebody uses it.
std::shared_ptr<const RoomFile> FindRoomFile(std::string_view path);

}  // namespace world
