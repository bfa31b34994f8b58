/*
 * Writes built rooms and reads them back as shared data. A file is a header followed by the
 * serialised members; the header is checked before anything is parsed, and the rotations, which
 * aren't stored, are derived at the end. FindRoomFile puts a cache in front, so that copies of a
 * room get the same object.
 */
#include "game/world/rooms/RoomFile.h"

#include <fstream>
#include <map>
#include <sstream>

#include "engine/core/Text.h"
#include "engine/data/Binary.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "game/foundation/geometry/Rectangles.h"

namespace world {

namespace {

RoomRotation MakeRotation(const RoomFile& room, int index) {
  const engine::Vector2 size = room.Grid.Size();
  // Centred on the origin, like local positions, so a quarter turn keeps the centre in place.
  const engine::Rect footprint{-size.x / 2, -size.y / 2, size.x, size.y};
  RoomRotation rotation{.room = &room,
                        .angle = 90.0f * static_cast<float>(index),
                        .index = index,
                        .size = foundation::RotateRect(footprint, index),
                        .doors = {}};
  for (const Door& door : room.Doors) {
    // Doors keep the file's order, so an index means the same door in all rotations and can be
    // compared with the `entrances` of spawns and items.
    const auto doorIndex = static_cast<int>(rotation.doors.size());
    rotation.doors.push_back({.LocalPosition = Turned(door.LocalPosition, index),
                              .Height = door.Height,
                              .Side = RotateSide(door.Side, index),
                              .Index = doorIndex});
  }
  return rotation;
}

}  // namespace

void RoomFile::SetRotations() {
  for (int i = 0; i < 4; ++i) rotations[static_cast<size_t>(i)] = MakeRotation(*this, i);
}

const std::string& RoomFileHeader() {
  static const std::string header = fmt::format("ROOM {:016x}", engine::Checksum(engine::LayoutOf<RoomFile>()));
  return header;
}

void WriteRoomFile(const RoomFile& room, const std::filesystem::path& file) {
  // `room` is const but the model behind its pointer isn't, so the caller's own model is
  // compressed as well.
  if (room.Model) room.Model->Compress();
  engine::BinaryWriter writer;
  engine::Serialise(writer, room);
  std::filesystem::create_directories(file.parent_path());
  std::filesystem::remove(file);  // a running game may still use it
  std::ofstream out(file, std::ios::binary);
  out << RoomFileHeader() << writer.Take();
  if (!out.flush()) throw std::runtime_error("Can't write room " + file.string());
}

std::shared_ptr<const RoomFile> ReadRoomFile(const std::filesystem::path& file) {
  auto room = std::make_shared<RoomFile>();
  // `bytes` points into the mapping, which the room itself owns, so what the model uses from it
  // lives as long as the room.
  const std::string_view bytes = room->source.emplace(file).Content();
  if (!bytes.starts_with(RoomFileHeader()))
    throw std::runtime_error(file.string() + " isn't a room file of this version. Rebuild the content.");

  try {
    engine::BinaryReader reader(bytes.substr(RoomFileHeader().size()));
    engine::Serialise(reader, *room);
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("{} is damaged: {}", file.string(), error.what()));
  }
  room->SetRotations();
  return room;
}

std::string NavGraphPath(const RoomFile& room) {
  const std::string theme = engine::Lowered(engine::NameOf(room.Theme));
  // Removing the theme leaves its underscores behind: "room_catacomb_end_1" becomes "room__end_1".
  // If the name starts with the theme, the doubled underscore comes right after the new prefix
  // instead.
  const std::string nameWithoutTheme = engine::Replaced(engine::Lowered(room.Name), theme, "");
  std::string file = theme + "_" + nameWithoutTheme + "_navdata";

  // There are now several underscores where the theme was.
  const auto repeated = std::ranges::unique(file, [](char a, char b) { return a == '_' && b == '_'; });
  file.erase(repeated.begin(), repeated.end());
  return "Data/Levels/NavGraphs/" + file;
}

std::shared_ptr<const RoomFile> FindRoomFile(std::string_view path) {
  // Weak pointers let a room go when its last user does; the next call then reads it again. If
  // reading throws, the entry stays empty and a later call retries.
  static std::map<std::string, std::weak_ptr<const RoomFile>, std::less<>> cache;
  auto& cached = cache[std::string(path)];
  if (auto room = cached.lock()) return room;
  auto room = ReadRoomFile(engine::ContentFile(engine::BuiltContentFolder() / "rooms" / (std::string(path) + ".room")));
  cached = room;
  return room;
}

}  // namespace world
