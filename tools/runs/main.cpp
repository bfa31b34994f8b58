#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <span>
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
#include "tools/runs/Press.h"
#include "tools/runs/Processes.h"
#include "tools/runs/Walk.h"
#include "tools/sounds/Loudness.h"

namespace {

constexpr int kinds = 4;  // the first dungeons are of one kind each

int WalkAll(int seeds, double minutes) {
  return runs::ShareOut(seeds * kinds, [&](int index) {
    const int seed = index / kinds + 1, dungeon = index % kinds + 1;
    const runs::Walked first = runs::Walk(seed, dungeon, minutes * 60);
    const runs::Walked second = runs::Walk(seed, dungeon, minutes * 60);
    if (first.way != second.way)
      throw std::runtime_error(fmt::format("seed {} gives two different paths through dungeon {}", seed, dungeon));
    return fmt::format("seed {}, dungeon {}: {} rooms, at most {:.1f} s at rest and {:.2f} off the ground", seed,
                       dungeon, first.rooms, first.longestStop, first.farthestOff);
  });
}

constexpr int lastDungeon = 800;

// Spread over the road, with more at its beginning, where levels pass quickly.
int DungeonOf(int run, int runs) {
  const double share = runs > 1 ? static_cast<double>(run) / (runs - 1) : 0;
  return 1 + static_cast<int>(std::lround((lastDungeon - 1) * share * share));
}

std::string Describe(const runs::Fought& fought) {
  return fmt::format(
      "{:<20} after {:>4.0f} s and {:>3} rooms, {} of them repeated; life down to {:.0f} %, {} items used, {} missed",
      fought.end, fought.seconds, fought.rooms, fought.repeats, 100 * fought.lowestLife, fought.used, fought.missed);
}

int FightAll(int runs, int dungeon) {
  return runs::ShareOut(runs, [&](int index) {
    const app::StartOptions start{.dungeon = dungeon > 0 ? dungeon : DungeonOf(index / 2, (runs + 1) / 2),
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

// Every floor must be won, and nine out of ten bosses.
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

// First across all levels, then at each level for a hero who has won a few fights.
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

// Prints how loud a recording is, and how much of that small loudspeakers lose.
void PrintLoudness(const char* file) {
  engine::Samples samples;
  for (const int16_t sample : engine::ReadWave(file).samples) samples.push_back(static_cast<float>(sample) / 32768);
  const double loudness = sounds::Loudness(samples), peak = sounds::TruePeak(samples);
  sounds::TakeOutBelow(250, samples);
  fmt::print("{:.1f} LUFS, peak {:.1f} dB; {:.1f} LUFS above 250 Hz\n", loudness, peak, sounds::Loudness(samples));
}

// Prints when each sound starts, so that sounds that are too loud can be identified in the recording.
int Listen(const char* file, int dungeon) {
  const runs::Listener listener{
      file, [](double seconds, const std::string& sound) { fmt::print("{:8.3f} {}\n", seconds, sound); }};
  runs::Fight(1, {.dungeon = dungeon}, listener);
  PrintLoudness(file);
  return 0;
}

// The first eight dungeons include every location and boss.
int TakeLooks(const std::filesystem::path& folder, int looks, bool onlyBoss) {
  constexpr int places = 8;
  create_directories(folder);
  return runs::ShareOut(places, [&](int index) {
    const auto hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf;
    return runs::TakeLooks({.dungeon = index + 1, .hero = hero}, looks, onlyBoss, folder);
  });
}

int Kill(int kills, const std::string& server) {
  constexpr int inTurn = 10;
  return runs::ShareOut(kills / inTurn, [&](int index) { return runs::KillAndGoOn(index + 1, inTurn, server); });
}

int OpenDamagedSaves() {
  constexpr int shares = 16;
  return runs::ShareOut(shares, [](int index) { return runs::OpenDamagedSaves(index, shares); });
}

int Havoc(int players, double hours, int firstSeed) {
  return runs::ShareOut(players, [&](int index) { return runs::PlayHavoc(firstSeed + index, hours); });
}

int Lessons(int players, int firstSeed) {
  return runs::ShareOut(players, [&](int index) { return runs::TakeLessons(firstSeed + index); });
}

// The same levels as in the journey test, but each in both languages and in several window sizes.
int PressAll() {
  constexpr int levels[] = {8, 12, 30, 50};
  constexpr const char* languages[] = {"English", "Russian"};
  constexpr engine::Vector2 windows[] = {{1280, 720}, {1024, 768}, {1720, 720}};
  constexpr size_t all = std::size(levels) * std::size(languages) * std::size(windows);
  return runs::ShareOut(all, [&](int index) {
    const auto place = static_cast<size_t>(index);
    return runs::PressAll(levels[place / 6], languages[place / 3 % 2], windows[place % 3]);
  });
}

int Tell(const std::string& played) {
  fmt::print("{}\n", played);
  return 0;
}

// The words after the command, starting at 0.
struct Options {
  const std::span<char*> words;

  std::string Text(size_t index, std::string usual = "") const {
    return index < words.size() ? words[index] : std::move(usual);
  }
  template <class Number>
  Number At(size_t index, Number usual) const {
    return index < words.size() ? engine::ReadText<Number>(words[index]) : usual;
  }
};

struct Command {
  std::string_view name, options, help;
  int (*run)(const Options&);  // returns how many runs failed
};

constexpr Command commands[] = {
    {"walk", "[SEEDS=50] [MINUTES=10]",
     "the hero walks through dungeons of all kinds, twice each: both paths must be the same",
     [](const Options& o) { return WalkAll(o.At(0, 50), o.At(1, 10.0)); }},
    {"fight", "[RUNS=100] [DUNGEON]", "both heroes fight in dungeons along the whole road, or in a single one",
     [](const Options& o) { return FightAll(o.At(0, 100), o.At(1, 0)); }},
    {"again", "[RUNS=10]", "plays one run after another in the same game: its memory must not grow",
     [](const Options& o) { return Tell(runs::PlayAgain(o.At(0, 10))); }},
    {"modes", "[SEEDS=1]", "both heroes fight on all floors of the tower, and all bosses of the maze and the portals",
     [](const Options& o) { return FightModes(o.At(0, 1)); }},
    {"modes-again", "[FIGHTS=100]", "plays such fights one after another in the same game",
     [](const Options& o) { return Tell(runs::PlayModesAgain(o.At(0, 100))); }},
    {"arena", "[FIGHTS=300]",
     "arena fights for several numbers of stars, and for each level: a typical hero wins two of three",
     [](const Options& o) { return FightInArena(o.At(0, 300)); }},
    {"listen", "FILE [DUNGEON=1]",
     "records the sound of a run as a WAV file; prints each sound, and how loud the recording is",
     [](const Options& o) { return Listen(o.words[0], o.At(1, 1)); }},
    {"looks", "FOLDER [LOOKS=15] [boss]",
     "saves pictures of the first eight dungeons, or of their bosses, and prints how dark they are",
     [](const Options& o) { return TakeLooks(o.words[0], o.At(1, 15), o.Text(2) == "boss"); }},
    {"road", "[DUNGEONS=21] [SEEDS=2]", "as new players, both heroes must win this many dungeons within two hours",
     [](const Options& o) { return WalkRoads(o.At(0, 21), o.At(1, 2)); }},
    {"evening", "[HOURS=10] [SEED=1] [LEVEL=1] [LANGUAGE=English]",
     "a player explores everything in the game; at level 1, they are new and take the tutorial",
     [](const Options& o) {
       return Tell(runs::PlayEvening({o.At(0, 10.0), o.At(1, 1), o.At(2, 1), o.Text(3, "English")}));
     }},
    {"press", "", "players of four levels press everything that looks as if it could be pressed, in both languages",
     [](const Options&) { return PressAll(); }},
    {"lessons", "[PLAYERS=16] [SEED=1]",
     "new players must be able to finish the tutorial, whatever they press in between",
     [](const Options& o) { return Lessons(o.At(0, 16), o.At(1, 1)); }},
    {"havoc", "[PLAYERS=16] [HOURS=1] [SEED=1]",
     "players press everything at random, with a jumping clock, damaged saves and a failing game server",
     [](const Options& o) { return Havoc(o.At(0, 16), o.At(1, 1.0), o.At(2, 1)); }},
    {"damaged", "", "loads a save again and again, each time with a different number wrong",
     [](const Options&) { return OpenDamagedSaves(); }},
    {"kill", "[KILLS=1000] [SERVER]", "kills the program while it is played: it must lose next to nothing",
     [](const Options& o) { return Kill(o.At(0, 1000), o.Text(1)); }},
    {"disk", "[PLACES=200]", "kills the program, or fills its disk, at any change to its files",
     [](const Options& o) { return runs::BreakDisk(o.At(0, 200)); }},
};

// Options in brackets have a default.
bool AreEnough(const Options& given, const Command& command) {
  return !given.words.empty() || command.options.empty() || command.options.starts_with('[');
}

int Run(std::string_view name, const Options& given) {
  const auto* command = std::ranges::find(commands, name, &Command::name);
  if (command != std::end(commands) && AreEnough(given, *command)) return command->run(given) == 0 ? 0 : 1;

  for (const Command& each : commands)
    fmt::print(stderr, "runs_tool {} {}\n    {}\n", each.name, each.options, each.help);
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    return count > 1 ? Run(arguments[1], {{arguments + 2, arguments + count}}) : Run("", {});
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
