/*
 * Ties one placed copy of a room to the data that it shares with other copies. OnCreate makes a
 * slot for each placeholder in the file, and Place sets the position and rotation on which all
 * conversions between world and local rest. Once the slots are filled, OnItemsSpawnEnded has to
 * run so that searches and obstacle areas match the items; OnPutToPool undoes the filling.
 */
#include "game/world/rooms/Room.h"

#include <cmath>

#include "engine/render/components/RoomModelView.h"
#include "engine/scene/Description.h"
#include "game/foundation/geometry/KDTree.h"
#include "game/world/rooms/RoomObstacles.h"

namespace engine {

// All copies of a room share its file.
template <>
struct FieldForm<std::shared_ptr<const world::RoomFile>> {
  using Value = std::shared_ptr<const world::RoomFile>;
  static Value Read(const Component&, std::string_view path) { return world::FindRoomFile(path); }
  static Value Copy(const Value& value) { return value; }
};

}  // namespace engine

namespace world {

Room::Room() : obstacles(std::make_unique<RoomObstacles>(*this)) {}
Room::~Room() = default;

void Room::Describe(engine::Description<Room>& d) {
  d.Inherit<assets::PoolableBehaviour>();
  FIELDS(file);
}

void Room::OnCreate() {
  // `file` must be set by now. Rotation 0 stands in until Place is called, so that the conversions
  // have a rotation to read.
  currentRotation = &file->rotations[0];
  heroSpawn = std::make_unique<SpawnPoint>(*this, file->PlayerSpawn);
  for (const MonsterSpawn& spawn : file->Spawns)
    spawns.push_back(std::make_unique<MainMonsterSpawnPoint>(*this, spawn));
  for (const AdditionalMonsterSpawn& spawn : file->AdditionalSpawns)
    additionalSpawns.push_back(std::make_unique<AdditionalMonsterSpawnPoint>(*this, spawn));

  // Slots keep the order of `file->Items`, because OnPutToPool matches the two by index.
  for (const RoomItemPlaceholder& placeholder : file->Items) items.push_back({placeholder, nullptr});
  for (size_t i = 0; i < items.size(); ++i) {
    if (items[i].IsStatic()) items[i].spawnedItem = Owner().Child(StaticItemName(i)).Need<RoomItem>();
  }
  if (file->Model) Owner().Need<engine::RoomModelView>().Show(*file->Model, file->Walls);
}

std::string Room::StaticItemName(size_t index) {
  return fmt::format("static_item_{}", index);
}

void Room::Place(const RoomRotation& rotation, engine::Vector2 at, float height) {
  position = {at.x, height, at.y};
  currentRotation = &rotation;
  Owner().SetLocalPosition(position);
  Owner().SetLocalRotation(engine::Rotation::Euler(0, rotation.angle, 0));
}

engine::Rect Room::RoomRect() const {
  return currentRotation->GetRectByCenter({position.x, position.z});
}

bool Room::Contains(engine::Vector2 point) const {
  const engine::Rect rect = RoomRect();
  // The size grows by twice the margin because the corner moves too: a side from 0 to 9 becomes
  // -0.05 to 9.05.
  return engine::Rect{rect.x - 0.05f, rect.y - 0.05f, rect.width + 0.1f, rect.height + 0.1f}.Contains(point);
}

engine::Vector2 Room::WorldToLocal(engine::Vector3 world) const {
  return DirWorldToLocal(world - position);
}

engine::Vector3 Room::LocalToWorld(engine::Vector2 local) const {
  // `position` holds the height of the room's base, and the turned direction has none, so the
  // ground height is added on top. WorldToLocal drops the height again.
  return position + DirLocalToWorld(local) + engine::up * GetHeightAtLocalPosition(local);
}

engine::Vector2 Room::DirWorldToLocal(engine::Vector3 direction) const {
  constexpr int fullTurn = 4;  // `index` counts quarter turns
  // Completes the full turn to undo the rotation: a room with index 1 needs 3 more quarter turns.
  // Index 0 gives 4, which changes nothing.
  return Turned({direction.x, direction.z}, fullTurn - currentRotation->index);
}

engine::Vector3 Room::DirLocalToWorld(engine::Vector2 direction) const {
  const engine::Vector2 turned = Turned(direction, currentRotation->index);
  return {turned.x, 0, turned.y};
}

float Room::GetHeightAtLocalPosition(engine::Vector2 local) const {
  return file->Grid.GetHeightAtLocalPosition(local);
}

std::vector<InteractiveRoomItem*> Room::InteractiveItems() const {
  std::vector<InteractiveRoomItem*> found;
  for (const RoomItemSlot& slot : items) {
    // The cast also gives null for an empty slot, so no separate check is needed.
    if (auto* item = dynamic_cast<InteractiveRoomItem*>(slot.spawnedItem.Get())) found.push_back(item);
  }
  return found;
}

void Room::GetNearestDestructibleItemsInRadius(engine::Vector3 center, float radius,
                                               std::vector<RoomItem*>& found) const {
  if (destructibleItems) destructibleItems->FindInRadius(center, radius, found);
}

void Room::OnItemsSpawnEnded() {
  std::vector<RoomItem*> breakable;
  for (const RoomItemSlot& slot : items) {
    RoomItem* item = slot.spawnedItem.Get();
    if (!item || !item->IsDestructible()) continue;
    // Attacks spare some items that could break: those that the hero can use, and those that aren't in the way.
    if (item->Type() != ItemType::NonObstacle && item->Type() != ItemType::Interactive) breakable.push_back(item);
  }
  // Drops the tree of an earlier filling even if nothing can break now. Without a tree,
  // GetNearestDestructibleItemsInRadius leaves `found` as it is.
  destructibleItems.reset();
  if (!breakable.empty()) {
    destructibleItems = std::make_unique<foundation::KDTree<RoomItem>>(breakable);
  }
  // Areas are cached for each body radius and include the items, so those computed before this
  // filling would be out of date.
  obstacles->ClearCache();
}

void Room::OnPutToPool() {
  destructibleItems.reset();
  for (size_t i = 0; i < items.size(); ++i) {
    // Needs `items` to have as many entries as the file, in the same order.
    items[i].itemType = file->Items[i].itemType;  // `SpawnRoomItem` may have changed it to an obstacle
    // Static items keep their reference, which OnCreate looked up by the child's name.
    if (!items[i].IsStatic()) items[i].spawnedItem = {};
  }
  assets::PoolableBehaviour::OnPutToPool();
}

}  // namespace world
