#include <fstream>

#include "engine/data/Folders.h"
#include "tools/rooms/RoomBuilder.h"

namespace {

constexpr const char* usage = "rooms_tool build BLUEPRINT ROOM      one room of the game from its drawing\n";

void WriteNavigation(const rooms::BuiltRoom& built) {
  const std::filesystem::path file = engine::BuiltContentFolder() / world::NavGraphPath(*built.room);
  std::filesystem::create_directories(file.parent_path());
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(built.navigation.data()),
            static_cast<std::streamsize>(built.navigation.size()));
  if (!out.flush()) throw std::runtime_error("Cannot write " + file.string());
}

int Build(const char* blueprint, const char* file) {
  const rooms::BuiltRoom built = rooms::BuildRoom(rooms::ReadBlueprint(blueprint));
  WriteNavigation(built);
  world::WriteRoomFile(*built.room, file);
  return 0;
}

int Run(int count, char** arguments) {
  const std::string_view command = count > 1 ? arguments[1] : "";
  if (command == "build" && count == 4) return Build(arguments[2], arguments[3]);
  fmt::print(stderr, "{}", usage);
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    return Run(count, arguments);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
