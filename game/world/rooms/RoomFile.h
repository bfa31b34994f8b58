#pragma once
#include <array>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Rect.h"
#include "engine/data/Files.h"
#include "engine/render/components/RoomWall.h"
#include "engine/render/shapes/Model.h"
#include "game/config/Theme.h"
#include "game/world/rooms/RoomGrid.h"
#include "game/world/rooms/RoomItemPlaceholder.h"
#include "game/world/rooms/RoomRotation.h"

namespace world {

enum class RoomTypes {
  Common = 0,  // on the main path or a branch of it
  Boss = 1,
  Bonus = 2,
  Maze = 4 | Boss,   // also a boss room
  Tower = 8 | Bonus  // also a bonus room
};

// Whether a room of this type is also of the other type. Has(Maze, Boss) is true. Don't use it to find common rooms:
// Common is 0, so Has(type, Common) is always true.
constexpr bool Has(RoomTypes type, RoomTypes other) {
  return (static_cast<int>(type) & static_cast<int>(other)) == static_cast<int>(other);
}

// Where a pack of monsters spawns. All positions are in the room's frame.
struct MonsterSpawn {
  engine::Vector2 position;  // of the pack as a whole
  // Of each monster. Zergs, the small monsters that come in swarms, have their own.
  std::vector<engine::Vector2> positions, zergPositions;
  // If `dependsOnEntrance` is true, the pack only spawns when the hero comes in by one of the doors in `entrances`.
  // Otherwise, `entrances` is ignored.
  bool dependsOnEntrance = false;
  std::vector<int> entrances;  // indices of doors
  MEMBERS(position, positions, zergPositions, dependsOnEntrance, entrances)
};

// The place of a second pack that belongs to a main one. Not used yet.
struct AdditionalMonsterSpawn {
  engine::Vector2 position;
  std::vector<engine::Vector2> positions;
  int mainSpawnId = -1;
  MEMBERS(position, positions, mainSpawnId)
};

// A copy of a template that is a fixed part of the room, such as a torch, a banner or a pillar.
struct RoomDecoration {
  std::string path;  // of the template
  engine::Vector3 position;
  engine::Rotation rotation;
  float scale = 1;
  MEMBERS(path, position, rotation, scale)
};

// A light without a model. The lights of torches and braziers come with their templates.
struct RoomLamp {
  engine::Vector3 position;
  engine::Colour colour;
  float strength = 1, radius = 5;
  MEMBERS(position, colour, strength, radius)
};

// A room as built by tools/rooms from its drawing, one file per room. It is read once and shared by all copies of the
// room, so nothing in it changes at runtime. It can't be copied because there are pointers to its rotations and doors.
struct RoomFile {
  RoomFile() = default;
  RoomFile(const RoomFile&) = delete;

  std::string Name;  // such as "mineshaft_room_end_MIN"
  config::Theme Theme{};
  RoomTypes Type{};
  RoomGrid Grid;
  std::vector<Door> Doors;  // of rotation 0

  std::vector<engine::Box> WallColliders;   // these block movement and rays
  std::vector<engine::Box> FloorColliders;  // the debris of broken items comes to rest on these

  engine::Vector2 PlayerSpawn;
  std::vector<MonsterSpawn> Spawns;
  std::vector<AdditionalMonsterSpawn> AdditionalSpawns;
  std::vector<RoomItemPlaceholder> Items;

  std::vector<RoomDecoration> Decorations;
  std::vector<RoomLamp> Lamps;

  // The file that the room was read from. It stays mapped because the model uses the vertices in it.
  std::optional<engine::MappedFile> source;
  // Floor, walls, stairs and cliffs. Each wall is a part of its own, so that it can sink: part 1 of the model is the
  // first of `Walls`, part 2 the second, and so on. Part 0 is everything else.
  std::unique_ptr<engine::Model> Model;
  std::vector<engine::RoomWall> Walls;

  // Derives the rotations from the grid and the doors. Call it once these are complete; ReadRoomFile does it itself.
  void SetRotations();
  std::array<RoomRotation, 4> rotations;

  SOME_MEMBERS(Name, Theme, Type, Grid, Doors, WallColliders, FloorColliders, PlayerSpawn, Spawns, AdditionalSpawns,
               Items, Decorations, Lamps, Model, Walls)
};

// What each room file begins with. It changes with the layout of these files: the members and enum values in them.
const std::string& RoomFileHeader();

// Compresses the room's model and writes the room.
void WriteRoomFile(const RoomFile& room, const std::filesystem::path& file);
std::shared_ptr<const RoomFile> ReadRoomFile(const std::filesystem::path& file);

// The path of the room's navigation mesh in the built content. The theme comes first, wherever it is in the room's
// name:
//   room_catacomb_end_1    Data/Levels/NavGraphs/catacomb_room_end_1_navdata
std::string NavGraphPath(const RoomFile& room);

// Returns a room by its path below the built rooms, without extension, such as "mineshaft/mineshaft_room_end_MIN".
// Reads it on first use and caches it as long as it is in use.
std::shared_ptr<const RoomFile> FindRoomFile(std::string_view path);

}  // namespace world
