#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "game/assets/PoolableBehaviour.h"
#include "game/world/level/SpawnPoint.h"
#include "game/world/rooms/RoomFile.h"
#include "game/world/things/CombinationInfo.h"
#include "game/world/things/InteractiveRoomItem.h"

namespace creatures {
class BaseCreature;
class BaseMonster;
}  // namespace creatures
namespace foundation {
template <class T>
class KDTree;
}

namespace world {

class RoomObstacles;

// A piece of the dungeon floor. Copies of its template wait in a pool, are laid on the floor plane in one of four
// rotations, filled, walked through and taken back. What never changes stands in the room's file, which all share.
// Local positions are in the frame of the unturned room, about its centre.
class Room : public assets::PoolableBehaviour {
 public:
  using Types = RoomTypes;
  static constexpr float gridStep = 0.5f;  // of the places in a room

  Room();
  ~Room() override;
  static void Describe(engine::Description<Room>& d);
  void OnCreate() override;

  void SetFile(std::shared_ptr<const RoomFile> value) { file = std::move(value); }
  const std::shared_ptr<const RoomFile>& SharedFile() const { return file; }
  static std::string StaticItemName(size_t place);  // of the child that stands in that place for good

  // What it is; templates answer this too
  const RoomFile& File() const { return *file; }
  Types Type() const { return File().Type; }
  config::LevelClass LevelTheme() const { return File().LevelTheme; }
  bool IsBossRoom() const { return Has(Type(), Types::Boss); }  // maze rooms too

  // Where it stands
  void Place(const RoomRotation& rotation, engine::Vector2 position, float height);
  engine::Vector3 Position() const { return position; }
  const RoomRotation& CurrentRotation() const { return *currentRotation; }
  engine::Rect RoomRect() const;               // on the floor plane
  bool Contains(engine::Vector2 point) const;  // of the floor plane, a hand's breadth around it included

  engine::Vector2 WorldToLocal(engine::Vector3 world) const;
  engine::Vector3 LocalToWorld(engine::Vector2 local) const;  // on the ground
  engine::Vector2 DirWorldToLocal(engine::Vector3 direction) const;
  engine::Vector3 DirLocalToWorld(engine::Vector2 direction) const;
  float GetHeightAtLocalPosition(engine::Vector2 local) const;  // above the room's base

  // What is in it
  bool IsEmpty = true;  // placed without being filled
  std::vector<RoomItemPlaceholder> items;
  std::optional<CombinationInfo> combination;  // of its props: chosen once, then kept
  std::vector<InteractiveRoomItem*> InteractiveItems() const;
  // Adds them to the list.
  void GetNearestDestructibleItemsInRadius(engine::Vector3 center, float radius, std::vector<RoomItem*>& found) const;
  RoomObstacles& Obstacles() { return *obstacles; }

  SpawnPoint& PlayerSpawn() const { return *playerSpawn; }
  std::vector<std::unique_ptr<MainMonsterSpawnPoint>> spawns;
  std::vector<std::unique_ptr<AdditionalMonsterSpawnPoint>> additionalSpawns;

  using MonsterList = std::vector<engine::Ref<creatures::BaseMonster>>;
  MonsterList OrdinaryMonsters, ZergMonsters, ArenaOpponents;
  std::vector<creatures::BaseMonster*> Monsters() const;  // all of them, in this order
  bool HasAvailableMonsters() const;

  void OnItemsSpawnEnded();
  void OnPutToPool() override;

 private:
  std::shared_ptr<const RoomFile> file;
  const RoomRotation* currentRotation = nullptr;
  engine::Vector3 position;

  std::unique_ptr<SpawnPoint> playerSpawn;
  std::unique_ptr<foundation::KDTree<RoomItem>> destructibleItems;
  std::unique_ptr<RoomObstacles> obstacles;
};

}  // namespace world
