#include <fmt/format.h>

#include <string_view>

#include "engine/core/Text.h"
#include "tools/runs/Processes.h"
#include "tools/runs/Walk.h"

namespace {

constexpr const char* usage =
    "runs_tool walk [SEEDS=50] [MINUTES=10]    the hero walks through dungeons of all kinds, each way twice\n";

constexpr int kinds = 4;  // the first dungeons have one each

int WalkAll(int seeds, double minutes) {
  return runs::ShareOut(seeds * kinds, [&](int index) {
    const int seed = index / kinds + 1, dungeon = index % kinds + 1;
    const runs::Walked first = runs::Walk(seed, dungeon, minutes * 60);
    const runs::Walked second = runs::Walk(seed, dungeon, minutes * 60);
    if (first.way != second.way)
      throw std::runtime_error(fmt::format("seed {} gives two ways through dungeon {}", seed, dungeon));
    return fmt::format("seed {}, dungeon {}: {} rooms, at most {:.1f} s at rest and {:.2f} off the ground", seed,
                       dungeon, first.rooms, first.longestStop, first.farthestOff);
  });
}

int Run(int count, char** arguments) {
  const std::string_view command = count > 1 ? arguments[1] : "";
  const auto number = [&](int index, double usual) {
    return count > index ? engine::ReadText<double>(arguments[index]) : usual;
  };
  if (command == "walk") return WalkAll(static_cast<int>(number(2, 50)), number(3, 10)) == 0 ? 0 : 1;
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
