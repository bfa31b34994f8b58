#pragma once
#include <vector>

#include "engine/core/Ref.h"
#include "game/foundation/IPlaceable.h"
#include "game/world/rooms/RoomFile.h"

namespace world {

class Room;

// A position in a room where the hero or a monster appears.
class SpawnPoint : public engine::Referable, public foundation::IPlaceable {
 public:
  SpawnPoint(Room& room, engine::Vector2 position) : room(&room), position(position) {}
  virtual ~SpawnPoint() = default;

  engine::Vector2 LocalPosition() override { return position; }
  engine::Vector3 Position() const override;
  engine::Vector2 Position2D() const override { return position; }  // in the room's frame, unlike other placeables
  float Radius() const override { return 1; }
  engine::Vector2 WorldToLocal(engine::Vector3 world) override;
  engine::Vector3 LocalToWorld(engine::Vector2 local) override;

 private:
  Room* room;  // owns the point
  engine::Vector2 position;
};

// Where a pack of monsters spawns.
class MainMonsterSpawnPoint : public SpawnPoint {
 public:
  MainMonsterSpawnPoint(Room& room, const MonsterSpawn& spawn) : SpawnPoint(room, spawn.position), spawn(spawn) {}

  const std::vector<engine::Vector2>& Positions() const { return spawn.positions; }
  const std::vector<engine::Vector2>& ZergPositions() const { return spawn.zergPositions; }
  bool IsUsedWhenEntering(int door) const;

 private:
  const MonsterSpawn& spawn;  // from the room's file
};

// The place of a second pack that belongs to a main one. Nothing spawns there yet.
class AdditionalMonsterSpawnPoint : public SpawnPoint {
 public:
  AdditionalMonsterSpawnPoint(Room& room, const AdditionalMonsterSpawn& spawn)
      : SpawnPoint(room, spawn.position), spawn(spawn) {}

  const std::vector<engine::Vector2>& Positions() const { return spawn.positions; }
  int MainSpawnId() const { return spawn.mainSpawnId; }

 private:
  const AdditionalMonsterSpawn& spawn;
};

}  // namespace world
