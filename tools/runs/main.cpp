/*
 * Looks up the first word of the command line in a table of commands and runs the one that
 * matches, with the other words as its options. Many commands turn an index into a combination of
 * seed, hero, level or fight and hand this work to RunInParallel, where an exception marks a run
 * as failed. Others play in this process and print a single result. The number of failures comes
 * back through the table, and Run makes the exit status of it: 0 for success, 1 for failures and 2
 * for a wrong command line.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>
#include <string_view>

#include "engine/audio/Wave.h"
#include "engine/core/Text.h"
#include "game/presentation/texts/Localisation.h"
#include "tests/bots/TypicalFights.h"
#include "tools/runs/AllPlaces.h"
#include "tools/runs/Arena.h"
#include "tools/runs/Campaign.h"
#include "tools/runs/CrashRecovery.h"
#include "tools/runs/DamagedSaves.h"
#include "tools/runs/DiskFailures.h"
#include "tools/runs/Evening.h"
#include "tools/runs/Fight.h"
#include "tools/runs/MonkeyTest.h"
#include "tools/runs/Motion.h"
#include "tools/runs/Press.h"
#include "tools/runs/Processes.h"
#include "tools/runs/RepeatedRuns.h"
#include "tools/runs/Rhythm.h"
#include "tools/runs/Screenshots.h"
#include "tools/runs/Skills.h"
#include "tools/runs/Tutorial.h"
#include "tools/runs/Walk.h"
#include "tools/sounds/Loudness.h"

namespace {

constexpr int dungeons = 4;  // the first four, each in a different place

int WalkAll(int seeds, double minutes) {
  return runs::RunInParallel(seeds * dungeons, [&](int index) {
    // The dungeon changes with each index and the seed after every fourth: index 5 is seed 2 in
    // dungeon 2.
    const int seed = index / dungeons + 1, dungeon = index % dungeons + 1;
    const runs::WalkResult first = runs::Walk(seed, dungeon, minutes * 60);
    // Walks again in the same process, so the paths also differ if something left over from the
    // first walk affects the second.
    const runs::WalkResult second = runs::Walk(seed, dungeon, minutes * 60);
    if (first.pathHash != second.pathHash)
      throw std::runtime_error(fmt::format("seed {} gives two different paths through dungeon {}", seed, dungeon));
    return fmt::format("seed {}, dungeon {}: {} rooms, at most {:.1f} s at rest and {:.2f} m off the navigation mesh",
                       seed, dungeon, first.rooms, first.longestStop, first.farthestOffMesh);
  });
}

constexpr int lastDungeon = 1600;

// Spreads the runs over all dungeons, with more at the beginning, where heroes level up quickly.
int DungeonOf(int run, int runs) {
  // A single run gets dungeon 1, as runs - 1 would be a division by zero. The cast keeps the
  // division from being rounded down to 0.
  const double progress = runs > 1 ? static_cast<double>(run) / (runs - 1) : 0;
  // Squaring the progress moves the runs towards the beginning: five runs go to dungeons 1, 101,
  // 401, 900 and 1600.
  return 1 + static_cast<int>(std::lround((lastDungeon - 1) * progress * progress));
}

std::string Describe(const runs::FightResult& result) {
  return fmt::format(
      "{:<20} after {:>4.0f} s and {:>3} rooms, {} of them repeated; life down to {:.0f} %, {} items used, {} missed",
      result.end, result.seconds, result.rooms, result.repeats, 100 * result.lowestLife, result.used, result.missed);
}

int FightAll(int runs, int dungeon) {
  return runs::RunInParallel(runs, [&](int index) {
    // Two neighbours share a dungeon, one for each hero, so pairs are spread over the dungeons,
    // not single runs. 5 runs make (5 + 1) / 2 = 3 pairs: indices 0 and 1 get dungeon 1, 2 and 3
    // get dungeon 401, and 4 gets dungeon 1600. Rounding up gives the last run without a partner a
    // place in the range. A `dungeon` of 0 or less means that none was chosen.
    const app::StartOptions start{.dungeon = dungeon > 0 ? dungeon : DungeonOf(index / 2, (runs + 1) / 2),
                                  .hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf};
    const int seed = index + 1;
    const std::string title =
        fmt::format("{:<6} in dungeon {:>3}, seed {:>3}: ", engine::NameOf(*start.hero), *start.dungeon, seed);
    try {
      const runs::FightResult result = runs::Fight(seed, start);
      return title + Describe(result) + result.attacks;
    } catch (const std::exception& error) {
      // Errors get the same title as results, because hero, dungeon and seed are what is needed to
      // repeat the fight.
      throw std::runtime_error(title + error.what());
    }
  });
}

// Every floor must be won. In the maze, heroes two levels above the bosses must win nine out of ten fights. In the
// portals, they meet bosses of their own level. Without a second life, they need luck, and must win one out of five.
int FightModes(int seeds) {
  constexpr int floors = 40, portalBosses = 8;
  constexpr int mazeBosses = 27, firstMazeHero = 24;  // no hero is two levels above the last three bosses
  constexpr int portalLevels[] = {20, 30, 40, 50};
  std::vector<app::StartOptions> tower, maze, portals;
  for (int i = 1; i <= floors; ++i) tower.push_back({.tower = i});
  // Boss and hero rise together: the first boss meets a hero of level 24, and the 27th one of
  // level 50.
  for (int i = 0; i < mazeBosses; ++i) maze.push_back({.maze = i + 1, .level = firstMazeHero + i});
  for (int i = 1; i <= portalBosses; ++i) {
    for (const int level : portalLevels) portals.push_back({.portal = i, .level = level});
  }
  // Fights each entry with both heroes and all seeds, and returns the fraction that was lost.
  const auto fightAll = [&](const std::vector<app::StartOptions>& fights) {
    const int count = 2 * seeds * static_cast<int>(fights.size());
    const int lost = runs::RunInParallel(count, [&](int index) {
      // All seeds of one entry come before the next entry. With 3 seeds, index 7 is in pair 3,
      // which is seed 1 of the second entry, and its hero is the Drow.
      const int pair = index / 2;  // both heroes fight with the same seed
      const int seed = pair % seeds + 1;
      app::StartOptions start = fights[static_cast<size_t>(pair / seeds)];
      start.hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf;
      const runs::FightResult result = runs::Fight(seed, start);
      const std::string report =
          fmt::format("{:<6} tower {:>2} maze {:>2} portal {} level {:>2}: {}", engine::NameOf(*start.hero),
                      start.tower.value_or(0), start.maze.value_or(0), start.portal.value_or(0),
                      start.level.value_or(0), Describe(result));
      // Any other end is thrown, because RunInParallel counts failures: this makes its result the
      // number of lost fights. A fight that ends with an error counts as lost too.
      if (result.end.find("Victory") == std::string::npos) throw std::runtime_error(report);
      return report;
    });
    fmt::print("{} of {} lost\n", lost, count);
    return static_cast<double>(lost) / count;
  };
  const double lostFloors = fightAll(tower), lostInMaze = fightAll(maze), lostInPortals = fightAll(portals);
  // The limits are for each mode as a whole, not for each boss. With one seed, 5 of the 54 fights
  // in the maze may be lost, and 51 of the 64 in the portals, but none of the 80 in the tower. The
  // result is 0 or 1, not a number of fights, as some defeats are allowed.
  return lostFloors == 0 && lostInMaze <= 0.1 && lostInPortals <= 0.8 ? 0 : 1;
}

int FightAsTypicalHeroes(int fightsPerBoss) {
  constexpr int levels = 50, packs = 10;
  constexpr double minutes = 10;
  return runs::RunInParallel(2 * levels, [&](int index) {
    // Both heroes take each level from 1 to 50: index 47 is the Drow at level 24.
    const int level = index / 2 + 1;
    const auto hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf;
    TypicalFights typical(hero, level);
    const std::string title = fmt::format("{:<6} level {:>2}: ", engine::NameOf(hero), level);
    const auto describe = [](const FightTally& tally) {
      return fmt::format("{:>3.0f} % of {:>2} won, {:>4.1f} s, {:>2.0f} % of life", 100 * tally.Chance(), tally.fights,
                         tally.Length(), 100 * tally.Cost());
    };
    const auto bosses = typical.AgainstBosses(fightsPerBoss);
    // A level without boss fights is no failure. Its row ends here, before any dungeons or packs
    // are played.
    if (bosses.fights == 0) return title + "no dungeon";
    const DungeonTally dungeons = typical.InDungeons(minutes);
    // The times are shares of all minutes played. GainFromPlaying is a ratio, so 1 is subtracted:
    // 1.3 prints as +30 %.
    return title + "bosses " + describe(bosses) + "; packs " + describe(typical.AgainstPacks(packs)) +
           fmt::format(
               "; {:.0f} % of the time without an enemy, {:.0f} % with the last one of a pack; life down to "
               "{:.0f} %",
               100 * dungeons.walking / dungeons.minutes, 100 * dungeons.atLastEnemy / dungeons.minutes,
               100 * dungeons.lowestLife) +
           fmt::format("; playing brings {:+.0f} % experience", 100 * (typical.GainFromPlaying(minutes) - 1));
  });
}

int MeasureRhythm(double minutes, const std::vector<int>& levels) {
  // Each level takes two neighbouring indices, one for each hero: index 5 is the Drow at the third
  // level of the list.
  return runs::RunInParallel(2 * static_cast<int>(levels.size()), [&](int index) {
    const int level = levels[static_cast<size_t>(index / 2)];
    return runs::MeasureRhythm(index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf, level, minutes);
  });
}

// How many boss fights typical heroes lose who get up again, and those who have neglected their gear or their skills.
int FightAsNeglectfulHeroes(int fightsPerBoss, int levelsAbove) {
  struct Case {
    const char* name;
    Neglect neglect;
  };
  constexpr Case cases[] = {
      {"good gear and skills", {}}, {"neglected gear", neglectedGear}, {"neglected skills", neglectedSkills}};
  constexpr int levels[] = {10, 24, 36, 48};
  constexpr int jobs = std::size(levels) * std::size(cases);
  return runs::RunInParallel(2 * jobs, [&](int index) {
    const auto hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf;
    // The case changes faster than the level. Index 15 is job 7: case 7 % 3 = 1 is the neglected
    // gear, and level 7 / 3 = 2 in the list is 36. Both arrays can grow without changes here,
    // because `jobs` is calculated from their sizes.
    const auto& [name, neglect] = cases[index / 2 % std::size(cases)];
    const int level = levels[index / 2 / std::size(cases)];
    TypicalFights typical(hero, level, 1, neglect);
    typical.GetUpAgain();
    const FightTally bosses = typical.AgainstBosses(fightsPerBoss, {.levelsAbove = levelsAbove});
    // Defeats are only a figure in this row. They don't make the run a failed one, unlike in
    // FightModes.
    return fmt::format("level {}, {:<6} {:<21} {:3.0f} % of {} fights lost, {:4.2f} lives a fight, {:4.1f} s", level,
                       engine::NameOf(hero), name, 100 * (1 - bosses.Chance()), bosses.fights, bosses.Cost(),
                       bosses.Length());
  });
}

// Each skill alone, or the given ones together.
int MeasureSkills(int level, double minutes, const std::string& together) {
  // Each inner list is equipped together for one measurement. Without given skills, 2 heroes, 4
  // elements and 5 places make 40 lists with one skill each; given skills make a single list.
  // Skills of different heroes must not be mixed in it, because runs::MeasureSkills chooses the
  // hero by the first name alone.
  std::vector<std::vector<std::string>> sets;
  if (!together.empty()) {
    const auto words = engine::Split(together, ',');
    sets.emplace_back(words.begin(), words.end());
  } else {
    for (const char* hero : {"dwarf", "drow"}) {
      for (const char* element : {"fire", "air", "water", "earth"}) {
        for (int place = 1; place <= 5; ++place) sets.push_back({fmt::format("{}_{}_{}", hero, element, place)});
      }
    }
  }
  return runs::RunInParallel(static_cast<int>(sets.size()), [&](int index) {
    return runs::MeasureSkills({.skills = sets[static_cast<size_t>(index)], .level = level, .minutes = minutes});
  });
}

// First across all levels, then at each level for a hero who has won a few fights.
int FightInArena(int fights) {
  constexpr int typicalStars = 20;
  std::vector<std::pair<std::vector<int>, int>> rows;
  for (const int stars : {0, typicalStars, 40, 50}) rows.push_back({{12, 18, 24, 30, 36, 42, 50}, stars});
  // Adds 39 rows with one level each to the 4 rows above, which cover seven levels each. That
  // makes 43 processes.
  for (int level = 12; level <= 50; ++level) rows.push_back({{level}, typicalStars});
  return runs::RunInParallel(static_cast<int>(rows.size()), [&](int index) {
    const auto& [levels, stars] = rows[static_cast<size_t>(index)];
    return runs::PlayArena(levels, stars, fights);
  });
}

int MeasureMotion(int seeds) {
  return runs::RunInParallel(seeds, [](int index) { return runs::MeasureMotion(index + 1); });
}

// Both heroes, with players of each kind.
int PlayCampaigns(int level, int players, int firstLevel) {
  // Habits that aren't named here keep their default values. An infinite number of minutes a day
  // is a limit that is never reached.
  constexpr runs::Habits habits[] = {
      {.name = "upgrades after each run"},
      {.name = "upgrades once an hour", .minutesBetweenUpgrades = 60},
      {.name = "plays half an hour a day", .minutesPerDay = 30},
      {.name = "plays 35 minutes a day, upgrades once", .minutesPerDay = 35, .minutesBetweenUpgrades = 60},
      {.name = "never stops", .minutesPerDay = std::numeric_limits<double>::infinity()},
  };
  return runs::RunInParallel(2 * static_cast<int>(std::size(habits)), [&](int index) {
    // Index 7 is the Drow with the fourth habits. The number of players doesn't add processes:
    // each campaign receives it as a whole.
    return runs::PlayCampaign({.hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf,
                               .habits = habits[index / 2],
                               .level = level,
                               .players = players,
                               .firstLevel = firstLevel});
  });
}

int ListDiscoveries(int evenings, double minutes) {
  constexpr config::PlayerClass heroes[] = {config::PlayerClass::Dwarf, config::PlayerClass::Drow};
  return runs::RunInParallel(static_cast<int>(std::size(heroes)),
                             [&](int index) { return runs::ListDiscoveries(heroes[index], evenings, minutes); });
}

// Prints how loud a recording is, and how much of that small loudspeakers lose.
void PrintLoudness(const char* file) {
  engine::Samples samples;
  // Scales the samples to the range from -1 to just below 1: -32768 becomes -1, and 32767 becomes
  // 0.99997.
  for (const int16_t sample : engine::ReadWave(file).samples) samples.push_back(static_cast<float>(sample) / 32768);
  const double loudness = sounds::Loudness(samples), peak = sounds::TruePeak(samples);
  // Filters the samples in place, so the loudness and peak of the whole recording must be measured
  // before this.
  sounds::HighPass(250, samples);
  fmt::print("{:.1f} LUFS, peak {:.1f} dB; {:.1f} LUFS above 250 Hz\n", loudness, peak, sounds::Loudness(samples));
}

// Prints when each sound starts, so that sounds that are too loud can be identified in the recording.
int Listen(const char* file, int dungeon) {
  const runs::SoundRecorder recorder{
      file, [](double seconds, const std::string& sound) { fmt::print("{:8.3f} {}\n", seconds, sound); }};
  // Plays in this process, so an error ends the command and is printed by main. The recorder still
  // exists when the file is read below: Fight must have finished writing it when it returns.
  runs::Fight(1, {.dungeon = dungeon}, recorder);
  PrintLoudness(file);
  return 0;
}

int TakeScreenshots(const std::filesystem::path& folder, int count, bool onlyBoss) {
  create_directories(folder);
  // Every process plays a different dungeon, and the names of the pictures begin with its number,
  // so the processes can share a folder without overwriting each other's files.
  return runs::RunInParallel(runs::places, [&](int index) {
    const auto hero = index % 2 ? config::PlayerClass::Drow : config::PlayerClass::Dwarf;
    const int dungeon = runs::firstWithAllPlaces + index;
    return runs::TakeScreenshots({.dungeon = dungeon, .hero = hero}, count, onlyBoss, folder);
  });
}

int Kill(int kills, const std::string& server) {
  constexpr int killsPerSave = 10;
  // Rounds up to whole saves, so there may be a few more kills than requested: 995 kills become
  // 100 saves with 10 kills each.
  const int saves = (kills + killsPerSave - 1) / killsPerSave;
  return runs::RunInParallel(saves,
                             [&](int index) { return runs::TestCrashRecovery(index + 1, killsPerSave, server); });
}

int OpenDamagedSaves() {
  constexpr int parts = 16;
  // Each process learns its index and the number of parts, which is what it needs to pick its own
  // share of the work.
  return runs::RunInParallel(parts, [](int index) { return runs::OpenDamagedSaves(index, parts); });
}

int RunMonkeyTests(int players, double hours, int firstSeed) {
  // Seeds count up from the first one, so a single player can be repeated: the third of those who
  // start at seed 10 is one player with seed 12.
  return runs::RunInParallel(players, [&](int index) { return runs::RunMonkeyTest(firstSeed + index, hours); });
}

int PlayTutorials(int players, int firstSeed) {
  return runs::RunInParallel(players, [&](int index) { return runs::PlayTutorial(firstSeed + index); });
}

// The same levels as in the journey test, but each in all languages and in several window sizes.
int PressAll(const std::vector<int>& levels) {
  constexpr engine::Vector2 windows[] = {{1280, 720}, {1720, 720}, {1024, 768}, {900, 1000}};
  std::vector<std::function<std::string()>> players;
  for (const int level : levels) {
    for (const std::string& language : presentation::Localisation::Languages()) {
      // The functions below are called after these loops have ended, so they hold copies of level,
      // language and window. References to the loop variables would no longer be valid by then.
      for (const engine::Vector2 window : windows)
        players.push_back([=] { return runs::PressAll(level, language, window); });
    }
  }
  return runs::RunInParallel(static_cast<int>(players.size()),
                             [&](int index) { return players[static_cast<size_t>(index)](); });
}

// For commands that play in this process. Getting here means success, because their failures are
// exceptions, which main turns into status 1.
int PrintResult(const std::string& result) {
  fmt::print("{}\n", result);
  return 0;
}

// The words after the command, starting at 0.
struct Options {
  // Refers to the array that main received and copies nothing.
  const std::span<char*> words;

  std::string Text(size_t index, std::string fallback = "") const {
    return index < words.size() ? words[index] : std::move(fallback);
  }
  // The type of the fallback decides how the word is read: At(1, 10.0) reads a floating-point
  // number, and At(0, 50) an integer. Minutes and hours therefore need a fallback with a decimal
  // point, even if it is a whole number.
  template <class Number>
  Number At(size_t index, Number fallback) const {
    return index < words.size() ? engine::ReadText<Number>(words[index]) : fallback;
  }
};

// The text in `options` is also a rule: HasRequiredOptions reads from it whether the first option
// may be left out. As `run` is a plain function pointer, the lambdas in the table can't capture
// anything.
struct Command {
  std::string_view name, options, help;
  int (*run)(const Options&);  // returns how many runs failed
};

// The help lists the commands in this order. Defaults are written twice, in the text of the
// options and in the lambda, and must be changed in both places.
constexpr Command commands[] = {
    {"walk", "[SEEDS=50] [MINUTES=10]",
     "the hero walks through dungeons of all kinds, twice each: both paths must be the same",
     [](const Options& o) { return WalkAll(o.At(0, 50), o.At(1, 10.0)); }},
    {"fight", "[RUNS=100] [DUNGEON]",
     "both heroes fight in dungeons from the first to the last, or in a single one; prints what each attack did",
     [](const Options& o) { return FightAll(o.At(0, 100), o.At(1, 0)); }},
    {"motion", "[SEEDS=3]",
     "measures how often creatures tremble, stand still, slide sideways or are inside a wall while they fight",
     [](const Options& o) { return MeasureMotion(o.At(0, 3)); }},
    {"repeat", "[RUNS=10]", "plays one run after another in the same game: its memory must not grow",
     [](const Options& o) { return PrintResult(runs::PlayRepeatedly(o.At(0, 10))); }},
    {"modes", "[SEEDS=1]", "both heroes fight on all floors of the tower, and all bosses of the maze and the portals",
     [](const Options& o) { return FightModes(o.At(0, 1)); }},
    {"balance", "[FIGHTS=5]",
     "typical heroes of each level fight every boss and some packs of this level; shows how much playing them brings",
     [](const Options& o) { return FightAsTypicalHeroes(o.At(0, 5)); }},
    {"rhythm", "[MINUTES=30] [LEVELS]",
     "what a dungeon asks of typical heroes, how long it takes, and how often they are in danger and die",
     [](const Options& o) {
       std::vector<int> levels;
       // Word 0 is the number of minutes, so levels can only be given after it. The fallback isn't
       // used, as the loop stops at the last word.
       for (size_t i = 1; i < o.words.size(); ++i) levels.push_back(o.At(i, 0));
       if (levels.empty()) levels = {6, 8, 10, 13, 16, 20, 24, 28, 32, 36, 40, 45, 50};
       return MeasureRhythm(o.At(0, 30.0), levels);
     }},
    {"neglect", "[FIGHTS=5] [ABOVE=1]",
     "how many boss fights typical heroes lose, and those who have neglected their gear or skills; the bosses are some "
     "levels above the hero",
     [](const Options& o) { return FightAsNeglectfulHeroes(o.At(0, 5), o.At(1, 1)); }},
    {"skills", "[LEVEL=24] [MINUTES=40] [SKILLS]",
     "what each skill is worth, or several together, such as drow_fire_2,drow_air_1: in dungeons and against bosses",
     [](const Options& o) { return MeasureSkills(o.At(0, 24), o.At(1, 40.0), o.Text(2)); }},
    {"repeat-modes", "[FIGHTS=100]", "plays fights of these modes one after another in the same game",
     [](const Options& o) { return PrintResult(runs::PlayModesRepeatedly(o.At(0, 100))); }},
    {"arena", "[FIGHTS=300]",
     "arena fights for several numbers of stars, and for each level: a typical hero with 20 stars wins 70 %",
     [](const Options& o) { return FightInArena(o.At(0, 300)); }},
    {"listen", "FILE [DUNGEON=1]",
     "records the sound of a run as a WAV file; prints each sound, and how loud the recording is",
     [](const Options& o) { return Listen(o.words[0], o.At(1, 1)); }},
    {"screenshots", "FOLDER [COUNT=15] [boss]",
     "saves screenshots of all places, or of all bosses, and prints how dark they are",
     [](const Options& o) { return TakeScreenshots(o.words[0], o.At(1, 15), o.Text(2) == "boss"); }},
    {"campaign", "[LEVEL=36] [PLAYERS=4] [FIRST=1]",
     "players of five kinds play both heroes until the monsters have this level, which is 60 at most; shows how many "
     "boss fights they lose, and whether somebody gets stuck. FIRST lets them begin with a typical hero of that level",
     [](const Options& o) { return PlayCampaigns(o.At(0, 36), o.At(1, 4), o.At(2, 1)); }},
    {"discoveries", "[EVENINGS=10] [MINUTES=25]", "what new players see for the first time on each evening",
     [](const Options& o) { return ListDiscoveries(o.At(0, 10), o.At(1, 25.0)); }},
    {"evening", "[HOURS=10] [SEED=1] [LEVEL=1] [LANGUAGE=English]",
     "a player explores everything in the game; at level 1, they are new and take the tutorial",
     [](const Options& o) {
       // The braces fill the fields by position: hours, seed, level and language.
       return PrintResult(runs::PlayEvening({o.At(0, 10.0), o.At(1, 1), o.At(2, 1), o.Text(3, "English")}));
     }},
    {"press", "[LEVEL]",
     "players of four levels, or of one, press everything that looks as if it could be pressed, in both languages; "
     "saves screenshots of all windows in build/gallery/press",
     [](const Options& o) { return PressAll(o.words.empty() ? std::vector{8, 12, 30, 50} : std::vector{o.At(0, 0)}); }},
    {"tutorial", "[PLAYERS=16] [SEED=1]",
     "new players must be able to finish the tutorial, whatever they press in between",
     [](const Options& o) { return PlayTutorials(o.At(0, 16), o.At(1, 1)); }},
    {"monkey", "[PLAYERS=16] [HOURS=1] [SEED=1]",
     "players press everything at random, with a jumping clock, damaged saves and a failing game server",
     [](const Options& o) { return RunMonkeyTests(o.At(0, 16), o.At(1, 1.0), o.At(2, 1)); }},
    {"damaged", "", "loads a save again and again, each time with a different number wrong",
     [](const Options&) { return OpenDamagedSaves(); }},
    {"kill", "[KILLS=1000] [SERVER]", "kills the program while it is played: it must lose next to nothing",
     [](const Options& o) { return Kill(o.At(0, 1000), o.Text(1)); }},
    {"disk", "[CHANGES=200]", "kills the program, or fills its disk, at different changes to its files",
     [](const Options& o) { return runs::TestDiskFailures(o.At(0, 200)); }},
};

// Options in brackets have a default.
bool HasRequiredOptions(const Options& options, const Command& command) {
  // Looks at the first option only, so a command can't demand a second one. Commands that read
  // words[0] directly, such as `listen` with its FILE, depend on this test: without any words,
  // they would read past the end.
  return !options.words.empty() || command.options.empty() || command.options.starts_with('[');
}

int Run(std::string_view name, const Options& options) {
  const auto* command = std::ranges::find(commands, name, &Command::name);
  // The entry may only be used once it is known to exist, so the comparison with the end comes
  // first. The number of failures is reduced to 1, because an exit status keeps just 8 bits: 256
  // failures would look like success.
  if (command != std::end(commands) && HasRequiredOptions(options, *command)) return command->run(options) == 0 ? 0 : 1;

  // Reached without a command, with an unknown one, or if a required option is absent.
  for (const Command& each : commands)
    fmt::print(stderr, "runs_tool {} {}\n    {}\n", each.name, each.options, each.help);
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    // The options start after the name of the program and the command. Without a command, the
    // empty name matches no entry, so Run prints the help.
    return count > 1 ? Run(arguments[1], {{arguments + 2, arguments + count}}) : Run("", {});
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
