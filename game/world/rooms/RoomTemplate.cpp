/*
 * Builds a room's template as a tree of objects under one root, which carries the room and its
 * model view. Colliders and lamps are made directly from the file's data, while decorations and
 * static items are copies of other templates. Those must therefore be found by `findTemplate` when
 * the room is built.
 */
#include "game/world/rooms/RoomTemplate.h"

#include "engine/physics/BoxCollider.h"
#include "engine/render/components/LampView.h"
#include "engine/render/components/RoomModelView.h"
#include "engine/scene/Instantiate.h"

namespace world {

namespace {

void AddColliders(engine::Object& room, const char* name, const std::vector<engine::Box>& boxes) {
  engine::Object& holder = room.AddChild(name);
  for (const engine::Box& box : boxes) {
    auto& collider = holder.Add<engine::BoxCollider>();
    collider.centre = box.centre;
    collider.size = box.size;
    collider.solid = true;
  }
}

// Copies the template into the room's scene as a child of the room. An unknown path throws, and
// the message names both the room and the path.
engine::Object& AddCopy(engine::Object& room, const std::string& path, const engine::FindTemplate& findTemplate) {
  const engine::Object* found = findTemplate(path);
  if (!found) throw std::runtime_error(fmt::format("{} uses the template {}, which doesn't exist", room.Name(), path));
  return engine::CopyInto(room.GetScene(), *found, &room);
}

}  // namespace

Room& MakeRoomTemplate(engine::Scene& scene, std::shared_ptr<const RoomFile> file,
                       const engine::FindTemplate& findTemplate) {
  engine::Object& object = scene.AddObject(file->Name);
  Room& room = object.Add<Room>();
  // `file` isn't moved here, because everything below still reads from it.
  room.SetFile(file);
  object.Add<engine::RoomModelView>();

  AddColliders(object, "wall_colliders", file->WallColliders);
  AddColliders(object, "floor_colliders", file->FloorColliders);
  for (const RoomLamp& lamp : file->Lamps) {
    engine::Object& holder = object.AddChild("lamp");
    holder.SetLocalPosition(lamp.position);
    auto& view = holder.Add<engine::LampView>();
    view.colour = lamp.colour;
    view.strength = lamp.strength;
    view.radius = lamp.radius;
  }
  for (const RoomDecoration& decoration : file->Decorations) {
    engine::Object& copy = AddCopy(object, decoration.path, findTemplate);
    copy.SetLocalPosition(decoration.position);
    copy.SetLocalRotation(decoration.rotation);
    copy.SetScale(decoration.scale);
  }
  for (size_t i = 0; i < file->Items.size(); ++i) {
    const RoomItemPlaceholder& placeholder = file->Items[i];
    // Items that aren't static get no object in the template.
    if (!placeholder.IsStatic()) continue;
    engine::Object& item = AddCopy(object, placeholder.staticItem, findTemplate);
    // The number in the name is the index among all items of the file, including those skipped
    // above. If item 0 isn't static and item 1 is, the only copy is named with 1. So don't count
    // the copies instead.
    item.SetName(Room::StaticItemName(i));
    item.SetLocalPosition(placeholder.position);
    item.SetLocalRotation(placeholder.rotation);
  }
  return room;
}

void ReadRoomTemplate(const std::filesystem::path& file, engine::Scene& scene,
                      const engine::FindTemplate& findTemplate) {
  MakeRoomTemplate(scene, ReadRoomFile(file), findTemplate);
}

}  // namespace world
