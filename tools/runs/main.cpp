#include <fmt/format.h>

#include <cmath>
#include <optional>
#include <string_view>

#include "engine/audio/Wave.h"
#include "engine/core/Text.h"
#include "tools/runs/Again.h"
#include "tools/runs/Arena.h"
#include "tools/runs/BrokenDisk.h"
#include "tools/runs/Damage.h"
#include "tools/runs/Evening.h"
#include "tools/runs/Fight.h"
#include "tools/runs/Havoc.h"
#include "tools/runs/Kill.h"
#include "tools/runs/Lessons.h"
#include "tools/runs/Looks.h"
#include "tools/runs/Processes.h"
#include "tools/runs/Walk.h"
#include "tools/sounds/Loudness.h"

namespace {

constexpr const char* usage =
    "runs_tool walk [SEEDS=50] [MINUTES=10]    the hero walks through dungeons of all kinds, each way twice\n"
    "runs_tool fight [RUNS=100] [DUNGEON]      both heroes fight along the whole road, or in one dungeon\n"
    "runs_tool again [RUNS=10]                  one after the other in the same game: nothing may be left behind\n"
    "runs_tool modes [SEEDS=1]                 both heroes fight on all floors of the tower, and all bosses beside the "
    "road\n"
    "runs_tool modes-again [FIGHTS=100]        such fights one after the other in the same game\n"
    "runs_tool arena [FIGHTS=300]              so many for each number of stars, and for each level: a typical hero "
    "wins\n"
    "                                          two of three\n"
    "runs_tool listen FILE [DUNGEON=1]          writes what a run sounds like as a WAV file; lists the sounds, and how "
    "loud it is\n"
    "runs_tool looks FOLDER [LOOKS=15] [boss]  pictures of the first eight dungeons, or of their bosses alone, and how "
    "dark they are\n"
    "runs_tool road [DUNGEONS=21] [SEEDS=2]     both heroes, new, win so many dungeons within two hours\n"
    "runs_tool evening [HOURS=10] [SEED=1] [LEVEL=1] [LANGUAGE=English]  a player looks at everything that the game\n"
    "                                          has. At level 1 he is new, and takes the lessons\n"
    "runs_tool lessons [PLAYERS=16]            new players get to the end of the lessons, whatever they press in "
    "between\n"
    "runs_tool havoc [RUNS=16] [HOURS=1] [SEED=1]  presses everything at random, with clocks that jump, damaged saves "
    "and\n"
    "                                          a game server that fails\n"
    "runs_tool damaged                         opens a save with each of its numbers wrong\n"
    "runs_tool kill [KILLS=1000] [SERVER]       the program is killed while he plays, and must lose next to nothing\n"
    "runs_tool disk [PLACES=200]                it is killed, or its disk is full, at any change to its files\n";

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

constexpr int lastDungeon = 800;

// Spread over the road so that more lie at its beginning, where levels pass quickly.
int DungeonOf(int run, int runs) {
  const double share = runs > 1 ? static_cast<double>(run) / (runs - 1) : 0;
  return 1 + static_cast<int>(std::lround((lastDungeon - 1) * share * share));
}

std::string Describe(const runs::Fought& fought) {
  return fmt::format(
      "{:<20} after {:>4.0f} s and {:>3} rooms, {} of them again; life down to {:.0f} %, {} things used, {} missed",
      fought.end, fought.seconds, fought.rooms, fought.repeats, 100 * fought.lowestLife, fought.used, fought.missed);
}

int FightAll(int runs, std::optional<int> dungeon) {
  return runs::ShareOut(runs, [&](int index) {
    const app::StartOptions start{.dungeon = dungeon ? *dungeon : DungeonOf(index / 2, (runs + 1) / 2),
                                  .hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf};
    const int seed = index + 1;
    const std::string who =
        fmt::format("{:<6} in dungeon {:>3}, seed {:>3}: ", engine::NameOf(*start.hero), *start.dungeon, seed);
    try {
      return who + Describe(runs::Fight(seed, start));
    } catch (const std::exception& error) {
      throw std::runtime_error(who + error.what());
    }
  });
}

// Each floor falls in its time, and nine of ten bosses.
int FightModes(int seeds) {
  constexpr int floors = 40, mazeBosses = 30, portalBosses = 8;
  constexpr int portalLevels[] = {20, 30, 40, 50};
  std::vector<app::StartOptions> tower, bosses;
  for (int i = 1; i <= floors; ++i) tower.push_back({.tower = i});
  for (int i = 1; i <= mazeBosses; ++i) bosses.push_back({.maze = i});
  for (int i = 1; i <= portalBosses; ++i) {
    for (const int level : portalLevels) bosses.push_back({.portal = i, .level = level});
  }
  const auto fightAll = [&](const std::vector<app::StartOptions>& fights) {
    const int count = 2 * seeds * static_cast<int>(fights.size());
    const int lost = runs::ShareOut(count, [&](int index) {
      app::StartOptions start = fights[static_cast<size_t>(index / 2 / seeds)];
      start.hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf;
      const runs::Fought fought = runs::Fight(index / 2 % seeds + 1, start);
      const std::string told = fmt::format("{:<6} tower {:>2} maze {:>2} portal {} level {:>2}: {}",
                                           engine::NameOf(*start.hero), start.tower.value_or(0), start.maze.value_or(0),
                                           start.portal.value_or(0), start.level.value_or(0), Describe(fought));
      if (fought.end.find("Victory") == std::string::npos) throw std::runtime_error(told);
      return told;
    });
    fmt::print("{} of {} lost\n", lost, count);
    return static_cast<double>(lost) / count;
  };
  const double lostFloors = fightAll(tower), lostBosses = fightAll(bosses);
  return lostFloors == 0 && lostBosses <= 0.1 ? 0 : 1;
}

// First over all levels, then each by itself for a hero who has won a few fights.
int FightInArena(int fights) {
  constexpr int starsOfAFew = 20;
  std::vector<std::pair<std::vector<int>, int>> rows;
  for (const int stars : {0, starsOfAFew, 40, 60}) rows.push_back({{12, 18, 24, 30, 36, 42, 50}, stars});
  for (int level = 12; level <= 50; ++level) rows.push_back({{level}, starsOfAFew});
  return runs::ShareOut(static_cast<int>(rows.size()), [&](int index) {
    const auto& [levels, stars] = rows[static_cast<size_t>(index)];
    return runs::PlayArena(levels, stars, fights);
  });
}

int WalkRoads(int dungeons, int seeds) {
  constexpr double hours = 2;
  return runs::ShareOut(2 * seeds, [&](int index) {
    const auto hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf;
    const int seed = index / 2 + 1;
    return fmt::format("{}, seed {}:{}", engine::NameOf(hero), seed, runs::PlayRoad(seed, hero, dungeons, hours));
  });
}

// How loud it is, and how much of it small loudspeakers lose.
void PrintLoudness(const char* file) {
  engine::Samples samples;
  for (const int16_t sample : engine::ReadWave(file).samples) samples.push_back(static_cast<float>(sample) / 32768);
  const double loudness = sounds::Loudness(samples), peak = sounds::TruePeak(samples);
  sounds::TakeOutBelow(250, samples);
  fmt::print("{:.1f} LUFS, peak {:.1f} dB; {:.1f} LUFS without what is below 250 Hz\n", loudness, peak,
             sounds::Loudness(samples));
}

// What makes a sound louder than all that goes on beside it is found by its time in the file.
int Listen(const char* file, int dungeon) {
  const runs::Listener listener{
      file, [](double seconds, const std::string& sound) { fmt::print("{:8.3f} {}\n", seconds, sound); }};
  runs::Fight(1, {.dungeon = dungeon}, listener);
  PrintLoudness(file);
  return 0;
}

// The first dungeons are one of each place and boss.
int TakeLooks(const std::filesystem::path& folder, int looks, bool onlyBoss) {
  constexpr int places = 8;
  create_directories(folder);
  return runs::ShareOut(places, [&](int index) {
    const auto hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf;
    return runs::TakeLooks({.dungeon = index + 1, .hero = hero}, looks, onlyBoss, folder);
  });
}

int Run(int count, char** arguments) {
  const std::string_view command = count > 1 ? arguments[1] : "";
  const auto number = [&](int index, double usual) {
    return count > index ? engine::ReadText<double>(arguments[index]) : usual;
  };
  if (command == "walk") return WalkAll(static_cast<int>(number(2, 50)), number(3, 10)) == 0 ? 0 : 1;
  if (command == "fight") {
    const auto dungeon = count > 3 ? std::optional(engine::ReadText<int>(arguments[3])) : std::nullopt;
    return FightAll(static_cast<int>(number(2, 100)), dungeon) == 0 ? 0 : 1;
  }
  if (command == "modes") return FightModes(static_cast<int>(number(2, 1)));
  if (command == "modes-again") {
    fmt::print("{}\n", runs::PlayModesAgain(static_cast<int>(number(2, 100))));
    return 0;
  }
  if (command == "arena") return FightInArena(static_cast<int>(number(2, 300))) == 0 ? 0 : 1;
  if (command == "listen" && count > 2) return Listen(arguments[2], static_cast<int>(number(3, 1)));
  if (command == "looks" && count > 2)
    return TakeLooks(arguments[2], static_cast<int>(number(3, 15)),
                     count > 4 && std::string_view(arguments[4]) == "boss") == 0
               ? 0
               : 1;
  if (command == "road") return WalkRoads(static_cast<int>(number(2, 21)), static_cast<int>(number(3, 2))) == 0 ? 0 : 1;
  if (command == "kill") {
    constexpr int inTurn = 10;
    const std::string server = count > 3 ? arguments[3] : "";
    const auto kill = [&server](int index) { return runs::KillAndGoOn(index + 1, inTurn, server); };
    return runs::ShareOut(static_cast<int>(number(2, 1000)) / inTurn, kill) == 0 ? 0 : 1;
  }
  if (command == "disk") return runs::BreakDisk(static_cast<int>(number(2, 200))) == 0 ? 0 : 1;
  if (command == "evening") {
    runs::Evening evening{number(2, 10), static_cast<int>(number(3, 1)), static_cast<int>(number(4, 1))};
    if (count > 5) evening.language = arguments[5];
    fmt::print("{}\n", runs::PlayEvening(evening));
    return 0;
  }
  if (command == "lessons") {
    const auto learn = [](int index) { return runs::TakeLessons(index + 1); };
    return runs::ShareOut(static_cast<int>(number(2, 16)), learn) == 0 ? 0 : 1;
  }
  if (command == "havoc") {
    const double hours = number(3, 1);
    const int first = static_cast<int>(number(4, 1));
    const auto play = [=](int index) { return runs::PlayHavoc(first + index, hours); };
    return runs::ShareOut(static_cast<int>(number(2, 16)), play) == 0 ? 0 : 1;
  }
  if (command == "damaged") {
    constexpr int shares = 16;
    return runs::ShareOut(shares, [](int index) { return runs::OpenDamagedSaves(index, shares); }) == 0 ? 0 : 1;
  }
  if (command == "again") {
    fmt::print("{}\n", runs::PlayAgain(static_cast<int>(number(2, 10))));
    return 0;
  }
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
