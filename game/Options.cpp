#include "game/Options.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <limits>
#include <string_view>

#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "game/config/DungeonThemes.h"

namespace {

template <class T>
T ReadAmount(std::string_view text) {
  const T amount = engine::ReadText<T>(text);
  if (!(amount >= 0 && amount <= 1'000'000'000)) throw std::invalid_argument("out of range");
  return amount;
}

// Reads the number of a dungeon or something else that is counted from 1. Only the tables know which is the last one,
// and they aren't loaded yet. So this accepts all higher numbers, and flow::MakeStartHero refuses them.
int ReadCount(std::string_view text) {
  const auto count = engine::ReadText<int64_t>(text);
  if (count < 1) throw std::invalid_argument("counted from 1");
  return static_cast<int>(std::min<int64_t>(count, std::numeric_limits<int>::max()));
}

config::PlayerClass ReadHero(std::string_view text) {
  if (text == "dwarf") return config::PlayerClass::Dwarf;
  if (text == "drow") return config::PlayerClass::Drow;
  throw std::invalid_argument("no such hero");
}

config::Theme ReadTheme(std::string_view text) {
  for (config::Theme theme : config::dungeonThemes) {
    if (engine::Lowered(text) == engine::Lowered(engine::NameOf(theme))) return theme;
  }
  throw std::invalid_argument("no such theme");
}

std::string ThemeNames() {
  std::vector<std::string_view> names;
  for (config::Theme theme : config::dungeonThemes) names.push_back(engine::NameOf(theme));
  return fmt::format("{}", fmt::join(names, ", "));
}

struct Option {
  std::string_view name;
  std::string value;  // describes the expected value; empty if there is none
  void (*read)(std::string_view text, Options& options);
};

const Option knownOptions[] = {
    {"--offscreen", "", [](std::string_view, Options& options) { options.offscreen = true; }},
    {"--frames", "a whole number from 0 to 1000000000",
     [](std::string_view text, Options& options) { options.frames = ReadAmount<int>(text); }},
    {"--seconds", "a number from 0 to 1000000000",
     [](std::string_view text, Options& options) { options.seconds = ReadAmount<double>(text); }},
    {"--picture", "a file", [](std::string_view text, Options& options) { options.picture = text; }},
    {"--sound", "a file", [](std::string_view text, Options& options) { options.sound = text; }},
    {"--seed", "a whole number from -2147483648 to 2147483647",
     [](std::string_view text, Options& options) { options.seed = engine::ReadText<int>(text); }},
    {"--data", "a folder", [](std::string_view text, Options& options) { options.data = text; }},
    {"--server", "an address", [](std::string_view text, Options& options) { options.server = text; }},
    {"--controls", "", [](std::string_view, Options& options) { options.controls = true; }},
    {"--dungeon", "a number of at least 1",
     [](std::string_view text, Options& options) { options.start.dungeon = ReadCount(text); }},
    {"--tower", "a number of at least 1",
     [](std::string_view text, Options& options) { options.start.tower = ReadCount(text); }},
    {"--maze", "a number of at least 1",
     [](std::string_view text, Options& options) { options.start.maze = ReadCount(text); }},
    {"--portal", "a number of at least 1",
     [](std::string_view text, Options& options) { options.start.portal = ReadCount(text); }},
    {"--arena", "a number of at least 1",
     [](std::string_view text, Options& options) { options.start.arena = ReadCount(text); }},
    {"--hero", "dwarf or drow", [](std::string_view text, Options& options) { options.start.hero = ReadHero(text); }},
    {"--level", "a number of at least 1",
     [](std::string_view text, Options& options) { options.start.level = ReadCount(text); }},
    {"--theme", "one of " + ThemeNames(),
     [](std::string_view text, Options& options) { options.start.emptyDungeon = ReadTheme(text); }},
};

const Option& Find(std::string_view name) {
  std::string names;
  for (const Option& option : knownOptions) {
    if (option.name == name) return option;
    names += fmt::format(" {}", option.name);
  }
  throw WrongOption(fmt::format("Unknown option \"{}\". The options are{}", name, names));
}

}  // namespace

std::filesystem::path Options::DataFolder() const {
  return data.empty() ? engine::PlayerFolder() : data;
}

Options ReadOptions(std::span<const char* const> arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const Option& option = Find(arguments[i]);
    if (option.value.empty()) {
      option.read("", options);
      continue;
    }
    if (++i == arguments.size()) throw WrongOption(fmt::format("{} needs {}", option.name, option.value));
    const std::string_view text = arguments[i];
    try {
      if (text.empty() || text.starts_with("--")) throw std::invalid_argument("missing");
      option.read(text, options);
    } catch (const std::invalid_argument&) {
      throw WrongOption(fmt::format("{} needs {}, not \"{}\"", option.name, option.value, text));
    }
  }
  // A screenshot of an empty dungeon needs no window, and the game quits as soon as it is taken.
  const bool isEndless = !options.frames && !options.seconds;
  if (options.start.emptyDungeon && !options.picture.empty() && isEndless)
    options.offscreen = options.start.quitAfterPicture = true;
  // The pages with all controls open over a dungeon. A normal start may lead to the Hall or the choice of a hero.
  if (options.controls && !options.start.StartsInFight()) options.start.dungeon = 1;
  return options;
}
