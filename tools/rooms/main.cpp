/*
 * Offers the room builder and its checks on the command line. Run picks a command by its name and
 * number of arguments, and the commands report failure by throwing, except that Check catches
 * faults itself to go on with the next file. The exit code is 0 on success, 1 if something failed
 * and 2 if the arguments made no sense.
 */
#include <fmt/ranges.h>

#include <fstream>
#include <numeric>

#include "engine/data/Folders.h"
#include "game/world/floorplan/FloorPlanCheck.h"
#include "tools/rooms/Check.h"
#include "tools/rooms/RoomBuilder.h"
#include "tools/rooms/ThemeRooms.h"

namespace {

constexpr const char* usage =
    "rooms_tool build BLUEPRINT ROOM      builds a room for the game from its blueprint. Its navigation mesh goes to\n"
    "                                     content/built/Data, where the game looks for it\n"
    "rooms_tool check BLUEPRINT ...       prints what is wrong with them, and the distances from doors to monsters\n"
    "rooms_tool floors FOLDER             checks that the built rooms of a theme can always form a dungeon\n"
    "rooms_tool header                    prints what room files begin with. It changes with their layout\n";

void WriteNavigation(const rooms::BuiltRoom& built) {
  const std::filesystem::path file = engine::BuiltContentFolder() / world::NavGraphPath(*built.room);
  // Opening a stream doesn't create missing folders.
  std::filesystem::create_directories(file.parent_path());
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(built.navigation.data()),
            static_cast<std::streamsize>(built.navigation.size()));
  // A failed open or write leaves the stream in a failed state, and flushing brings out errors of
  // data that was still buffered. One test at the end therefore covers them all.
  if (!out.flush()) throw std::runtime_error("Can't write " + file.string());
}

int Build(const char* source, const char* target) {
  const rooms::Blueprint blueprint = rooms::ReadBlueprint(source, target);
  const rooms::BuiltRoom built = rooms::BuildRoom(blueprint);
  // Checks before anything is written, so a room that is rejected here leaves the existing files
  // as they were.
  rooms::CheckRoom(blueprint, built);
  WriteNavigation(built);
  world::WriteRoomFile(*built.room, target);
  return 0;
}

// Every seed must be able to make a dungeon from the theme's common rooms.
int CheckFloorPlans(const std::filesystem::path& folder) {
  const rooms::ThemeRooms theme = rooms::ReadThemeRooms(folder);
  for (float size : {1.0f, 2.0f}) {
    if (!theme.HasPlaceholder(world::ItemType::Obstacle, size))
      throw std::runtime_error(
          fmt::format("{}: expected a place for an obstacle of {} x {}: some interactive items are replaced with one",
                      folder.string(), size, size));
  }
  // Adds the folder and the expectation to the planner's own message.
  try {
    world::CheckFloorPlans(theme.common, theme.smallest);
  } catch (const std::exception& error) {
    throw std::runtime_error(
        fmt::format("{}: expected every seed to produce a dungeon. {}", folder.string(), error.what()));
  }
  // Comes after the check because it plans dungeons from the same rooms.
  const std::vector<float> distances = rooms::DistancesBetweenPacks(theme);
  const auto [shortest, longest] = std::ranges::minmax(distances);
  fmt::print("The distance from pack to pack is {:.0f} to {:.0f} units, {:.1f} on average\n", shortest, longest,
             std::accumulate(distances.begin(), distances.end(), 0.0f) / static_cast<float>(distances.size()));
  return 0;
}

int Check(std::span<char*> files) {
  int faults = 0;
  for (const char* file : files) {
    // The try block is inside the loop, so one faulty blueprint doesn't keep the others from being
    // checked. Each file counts as one fault at most, because its first exception ends its turn.
    try {
      const rooms::Blueprint blueprint = rooms::ReadBlueprint(file);
      const rooms::BuiltRoom built = rooms::BuildRoom(blueprint);
      rooms::CheckRoom(blueprint, built);
      const std::vector<float> distances = rooms::DistancesToPacks(*built.room, built.navigation);
      fmt::print("{:<36}{:>6} triangles, distances from doors to packs: {:.1f}\n", blueprint.name,
                 built.stone.TriangleCount(), fmt::join(distances, ", "));
    } catch (const std::exception& error) {
      ++faults;
      fmt::print("{}\n", error.what());
    }
  }
  return faults == 0 ? 0 : 1;
}

int PrintHeader() {
  fmt::print("{}\n", world::RoomFileHeader());
  return 0;
}

// The count includes the program's name, so "build" with its two files makes 4. For "check", 5
// arguments mean 3 files, starting at the third argument.
int Run(int count, char** arguments) {
  // Without arguments the command is empty, matches nothing and leads to the usage text.
  const std::string_view command = count > 1 ? arguments[1] : "";
  if (command == "build" && count == 4) return Build(arguments[2], arguments[3]);
  if (command == "floors" && count == 3) return CheckFloorPlans(arguments[2]);
  if (command == "header" && count == 2) return PrintHeader();
  if (command == "check" && count > 2) return Check({arguments + 2, static_cast<size_t>(count) - 2});
  fmt::print(stderr, "{}", usage);
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    return Run(count, arguments);
  } catch (const std::exception& error) {
    // Goes to the error stream, so it doesn't mix with what the commands print.
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
