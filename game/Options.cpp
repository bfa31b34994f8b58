/*
 * Turns the command line into an `Options` value. ReadOptions looks each argument up in the table
 * `knownOptions` and calls the function in that row, which parses the value and stores it. The
 * same table supplies the list for --help and the descriptions of valid values in error messages,
 * so these can't drift apart. A value that can't be read raises std::invalid_argument, which
 * ReadOptions turns into a WrongOption that names the option. Combinations of options are only
 * handled after the loop, so their order on the command line doesn't matter.
 */
#include "game/Options.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <limits>
#include <string_view>

#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "game/config/DungeonThemes.h"

namespace {

// The upper limit fits into an int, so the same check works for whole numbers and for fractions.
template <class T>
T ReadAmount(std::string_view text) {
  const T amount = engine::ReadText<T>(text);
  // Written as a negation so that it also refuses NaN, for which every comparison is false.
  if (!(amount >= 0 && amount <= 1'000'000'000)) throw std::invalid_argument("out of range");
  return amount;
}

// Reads the number of a dungeon or something else that is counted from 1. Only the tables know which is the last one,
// and they aren't loaded yet. So this accepts all higher numbers, and flow::MakeStartHero refuses them.
int ReadCount(std::string_view text) {
  // Read with 64 bits, so that a number too large for an int can still be lowered to the highest
  // int: 3000000000 becomes 2147483647.
  const auto count = engine::ReadText<int64_t>(text);
  if (count < 1) throw std::invalid_argument("counted from 1");
  return static_cast<int>(std::min<int64_t>(count, std::numeric_limits<int>::max()));
}

// Unlike the names of themes, these must be in lower case: "Dwarf" is refused.
config::PlayerClass ReadHero(std::string_view text) {
  if (text == "dwarf") return config::PlayerClass::Dwarf;
  if (text == "drow") return config::PlayerClass::Drow;
  throw std::invalid_argument("no such hero");
}

// Ignores case, and accepts only the themes that ThemeNames lists in the error message.
config::Theme ReadTheme(std::string_view text) {
  for (config::Theme theme : config::dungeonThemes) {
    if (engine::Lowered(text) == engine::Lowered(engine::NameOf(theme))) return theme;
  }
  throw std::invalid_argument("no such theme");
}

// Runs while `knownOptions` is being initialised, so it may only use what exists by then.
std::string ThemeNames() {
  std::vector<std::string_view> names;
  for (config::Theme theme : config::dungeonThemes) names.push_back(engine::NameOf(theme));
  return fmt::format("{}", fmt::join(names, ", "));
}

// Declared here because the row of --help calls it, while its body needs the finished table.
std::string Help();

// `expected` also decides how the command line is split: if it is empty, the next argument is an
// option of its own. It is a std::string because the text for --theme is put together at run time.
struct Option {
  std::string_view usage;  // its name and, if it has a value, a placeholder
  std::string expected;    // describes valid values; empty if it has none
  std::string_view effect;
  // Gets an empty text if the option has no value. Only options with a value may throw
  // std::invalid_argument, because ReadOptions doesn't catch it for the others.
  void (*read)(std::string_view text, Options& options);

  // "--hero HERO" gives "--hero". Without a space, `find` returns npos, and `substr` then keeps
  // the whole text.
  std::string_view Name() const { return usage.substr(0, usage.find(' ')); }
};

// In the order of --help.
const Option knownOptions[] = {
    {"--hero HERO", "dwarf or drow", "continue with this hero",
     [](std::string_view text, Options& options) { options.start.hero = ReadHero(text); }},
    {"--data DIR", "a folder", "keep saves and settings in DIR",
     [](std::string_view text, Options& options) { options.data = text; }},
    {"--server ADDRESS", "an address", "use this game server instead of the built-in one",
     [](std::string_view text, Options& options) { options.server = text; }},

    {"--dungeon N", "a number of at least 1", "start in dungeon N, with a temporary hero",
     [](std::string_view text, Options& options) { options.start.dungeon = ReadCount(text); }},
    {"--tower N", "a number of at least 1", "start on floor N of the tower",
     [](std::string_view text, Options& options) { options.start.tower = ReadCount(text); }},
    {"--maze N", "a number of at least 1", "fight boss N of the maze",
     [](std::string_view text, Options& options) { options.start.maze = ReadCount(text); }},
    {"--portal N", "a number of at least 1", "fight boss N of the portals",
     [](std::string_view text, Options& options) { options.start.portal = ReadCount(text); }},
    {"--arena N", "a number of at least 1", "fight opponent N of the arena",
     [](std::string_view text, Options& options) { options.start.arena = ReadCount(text); }},
    {"--level N", "a number of at least 1", "choose the level of the temporary hero",
     [](std::string_view text, Options& options) { options.start.level = ReadCount(text); }},

    {"--offscreen", "", "run without a display, as fast as possible",
     [](std::string_view, Options& options) { options.offscreen = true; }},
    {"--frames N", "a whole number from 0 to 1000000000", "quit after N frames",
     [](std::string_view text, Options& options) { options.frames = ReadAmount<int>(text); }},
    {"--seconds N", "a number from 0 to 1000000000", "quit after N seconds",
     [](std::string_view text, Options& options) { options.seconds = ReadAmount<double>(text); }},
    {"--picture FILE", "a file", "save the last frame as a PNG file",
     [](std::string_view text, Options& options) { options.picture = text; }},
    {"--sound FILE", "a file", "record the sound to a WAV file; only with --offscreen",
     [](std::string_view text, Options& options) { options.sound = text; }},
    {"--seed N", "a whole number from -2147483648 to 2147483647", "set the random seed; only with --offscreen",
     [](std::string_view text, Options& options) { options.seed = engine::ReadText<int>(text); }},
    {"--theme THEME", "one of " + ThemeNames(), "walk through an empty dungeon",
     [](std::string_view text, Options& options) { options.start.emptyDungeon = ReadTheme(text); }},
    {"--controls", "", "show every control of the interface",
     [](std::string_view, Options& options) { options.controls = true; }},

    {"--help", "", "print this list", [](std::string_view, Options& options) { options.answer = Help(); }},
    {"--version", "", "print the version and the commit it was built from",
     [](std::string_view, Options& options) {
       // Only stores the text. The remaining arguments are still read, so an unknown option after
       // this one is still an error.
       options.answer = fmt::format("The Buried King {}\n", engine::GameBuild());
     }},
};

// The longest usage, "--server ADDRESS", has 16 characters, so a column of 18 leaves at least two
// spaces before the effect. A longer usage wouldn't be cut, but would push its effect out of line.
std::string Help() {
  std::string text = "Usage: buried_king [OPTION]...\n\n";
  for (const Option& option : knownOptions) text += fmt::format("  {:<18}{}\n", option.usage, option.effect);
  return text;
}

// Compares the whole argument with the name, so "--hero=drow" is unknown: the value must be a
// separate argument. The reference stays valid because the table lives as long as the program.
const Option& Find(std::string_view name) {
  const Option* found = std::ranges::find(knownOptions, name, &Option::Name);
  if (found != std::end(knownOptions)) return *found;
  throw WrongOption(fmt::format("Unknown option \"{}\". --help lists all options", name));
}

}  // namespace

std::filesystem::path Options::DataFolder() const {
  return data.empty() ? engine::PlayerFolder() : data;
}

// The first argument must already be an option, so the caller leaves out the name of the program.
// If an option is repeated, the last value counts.
Options ReadOptions(std::span<const char* const> arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const Option& option = Find(arguments[i]);
    if (option.expected.empty()) {
      option.read("", options);
      continue;
    }
    // Moves on to the value, so that the loop doesn't take it for an option. This fails if the
    // option was the last argument.
    if (++i == arguments.size()) throw WrongOption(fmt::format("{} needs {}", option.Name(), option.expected));
    const std::string_view text = arguments[i];
    try {
      // In "--data --offscreen", the value was forgotten, and --offscreen mustn't become the name
      // of a folder. One dash is allowed, because --seed accepts negative numbers. The exception
      // is caught just below, so the message is the same as for an unreadable value.
      if (text.empty() || text.starts_with("--")) throw std::invalid_argument("missing");
      option.read(text, options);
    } catch (const std::invalid_argument&) {
      throw WrongOption(fmt::format("{} needs {}, not \"{}\"", option.Name(), option.expected, text));
    }
  }
  // A screenshot of an empty dungeon needs no window, and the game quits as soon as it is taken.
  const bool isEndless = !options.frames && !options.seconds;
  // What counts is whether a limit was given, not how high it is: even with "--frames 0", the
  // window isn't given up here.
  if (options.start.emptyDungeon && !options.picture.empty() && isEndless)
    options.offscreen = options.start.quitAfterPicture = true;
  // The pages with all controls open over a dungeon. A normal start may lead to the Hall or the choice of a hero.
  if (options.controls && !options.start.StartsInFight()) options.start.dungeon = 1;
  return options;
}
