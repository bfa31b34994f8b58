#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "game/assets/PoolableBehaviour.h"
#include "game/world/items/CombinationInfo.h"
#include "game/world/items/InteractiveRoomItem.h"
#include "game/world/rooms/RoomFile.h"
#include "game/world/rooms/SpawnPoint.h"

namespace foundation {
template <class T>
class KDTree;
}

namespace world {

class RoomObstacles;

// A placeholder of a room, and the item that is there now.
struct RoomItemSlot : RoomItemPlaceholder {
  engine::Ref<RoomItem> spawnedItem;
};

// A room of a location. Copies of its template wait in a pool until they are placed in one of four rotations and
// filled; later they return to the pool. Data that never changes is in the RoomFile, which all copies share. Local
// positions are relative to the room's centre, in the frame of the unrotated room.
class Room : public assets::PoolableBehaviour {
 public:
  using Types = RoomTypes;
  static constexpr float gridStep = 0.5f;  // in units; positions in a room are on this grid

  Room();
  ~Room() override;
  static void Describe(engine::Description<Room>& d);
  void OnCreate() override;

  void SetFile(std::shared_ptr<const RoomFile> value) { file = std::move(value); }
  const std::shared_ptr<const RoomFile>& SharedFile() const { return file; }
  static std::string StaticItemName(size_t index);  // name of the child that permanently occupies this placeholder

  // Kind of room; also available on templates
  const RoomFile& File() const { return *file; }
  Types Type() const { return File().Type; }
  config::Theme Theme() const { return File().Theme; }
  bool IsBossRoom() const { return Has(Type(), Types::Boss); }  // also true for maze rooms, because a boss waits there

  // Placement
  void Place(const RoomRotation& rotation, engine::Vector2 position, float height);
  engine::Vector3 Position() const { return position; }
  const RoomRotation& CurrentRotation() const { return *currentRotation; }
  engine::Rect RoomRect() const;               // on the floor plane
  bool Contains(engine::Vector2 point) const;  // point on the floor plane; allows a margin of 0.05

  engine::Vector2 WorldToLocal(engine::Vector3 world) const;
  engine::Vector3 LocalToWorld(engine::Vector2 local) const;  // at ground height
  engine::Vector2 DirWorldToLocal(engine::Vector3 direction) const;
  engine::Vector3 DirLocalToWorld(engine::Vector2 direction) const;
  float GetHeightAtLocalPosition(engine::Vector2 local) const;  // above the room's base

  // Contents
  bool isEmpty = true;  // placed, but not filled
  std::vector<RoomItemSlot> items;
  std::optional<CombinationInfo> combination;  // props that appear together; chosen once, then kept. Not used yet
  std::vector<InteractiveRoomItem*> InteractiveItems() const;
  // Appends to `found`, nearest first.
  void GetNearestDestructibleItemsInRadius(engine::Vector3 center, float radius, std::vector<RoomItem*>& found) const;
  RoomObstacles& Obstacles() { return *obstacles; }

  SpawnPoint& HeroSpawn() const { return *heroSpawn; }
  std::vector<std::unique_ptr<MainMonsterSpawnPoint>> spawns;
  std::vector<std::unique_ptr<AdditionalMonsterSpawnPoint>> additionalSpawns;

  void OnItemsSpawnEnded();  // updates the breakable items and the obstacles
  void OnPutToPool() override;

 private:
  std::shared_ptr<const RoomFile> file;
  const RoomRotation* currentRotation = nullptr;
  engine::Vector3 position;

  std::unique_ptr<SpawnPoint> heroSpawn;
  std::unique_ptr<foundation::KDTree<RoomItem>> destructibleItems;
  std::unique_ptr<RoomObstacles> obstacles;
};

}  // namespace world
