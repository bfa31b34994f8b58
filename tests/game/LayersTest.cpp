#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <optional>
#include <regex>
#include <set>
#include <sstream>

#include "engine/data/Files.h"

namespace {

using std::filesystem::path;

// The subfolders of a path as layers, from the lowest up. Each may only use those before it.
struct LayerGroup {
  std::string folder;
  std::vector<std::string> layers;
};

const LayerGroup layerGroups[] = {
    {"game", {"foundation", "config",       "online", "model",     "combat",   "server", "loading", "assets",
              "app",        "presentation", "world",  "creatures", "run",      "shop",   "account", "analytics",
              "arena",      "wheel",        "ui",     "tutorial",  "devtools", "flow"}},
    {"game/ui", {"windows", "controls", "common", "screens"}},
    {"engine/render", {"device", "shapes", "drawing", "components"}},
};

struct SourceFile {
  std::string name;  // "game/app/Game.h"
  std::string text;
};

std::vector<SourceFile> FilesBelow(const std::string& folder) {
  std::vector<SourceFile> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(path(PROJECT_FOLDER) / folder)) {
    const path name = relative(entry.path(), PROJECT_FOLDER);
    if (entry.is_regular_file()) files.push_back({name.string(), engine::ReadFile(entry.path())});
  }
  return files;
}

// A class that a file defines or only declares. Classes inside others are left out.
struct Declaration {
  std::string name;  // "world::Room", with only the innermost namespace
  bool isDefinition;
};

// Relies on the format of the code: only what is inside a class or a function is indented.
std::vector<Declaration> DeclarationsIn(const SourceFile& file) {
  static const std::regex namespaceBegin("namespace (?:[\\w:]+::)?(\\w+) \\{"),
      type("(?:class|struct|enum class) (\\w+)(.*)");
  static const std::regex isDeclared("(?: : \\w+)?;.*");
  std::vector<Declaration> found;
  std::string scope;
  std::istringstream lines(file.text);
  for (std::string line; std::getline(lines, line);) {
    std::smatch match;
    if (std::regex_match(line, match, namespaceBegin)) scope = match.str(1);
    if (std::regex_match(line, match, type))
      found.push_back({scope + "::" + match.str(1), !std::regex_match(match.str(2), isDeclared)});
  }
  return found;
}

// A unit is a header with its source file, named without extension: "game/app/Game".
std::string UnitOf(const std::string& file) {
  return path(file).replace_extension().string();
}

struct Dependency {
  std::string file;
  std::string unit;  // the other unit, which the file includes or of which it declares a class
};

std::vector<Dependency> DependenciesBelow(const std::string& folder) {
  const std::vector<SourceFile> files = FilesBelow(folder);
  std::map<std::string, std::string> units;  // by the classes that their headers define
  for (const SourceFile& file : files) {
    if (!file.name.ends_with(".h")) continue;
    for (const Declaration& declaration : DeclarationsIn(file)) {
      if (declaration.isDefinition) units[declaration.name] = UnitOf(file.name);
    }
  }

  const std::regex include("#include \"(" + folder + "/[^\"]+)\"");
  std::vector<Dependency> dependencies;
  const auto add = [&dependencies](const SourceFile& file, const std::string& unit) {
    if (unit != UnitOf(file.name)) dependencies.push_back({file.name, unit});
  };
  for (const SourceFile& file : files) {
    for (std::sregex_iterator found(file.text.begin(), file.text.end(), include), end; found != end; ++found)
      add(file, UnitOf(found->str(1)));
    for (const Declaration& declaration : DeclarationsIn(file)) {
      const auto defined = units.find(declaration.name);
      if (!declaration.isDefinition && defined != units.end()) add(file, defined->second);
    }
  }
  return dependencies;
}

// The index of the layer that a file or unit is in; nullopt if it is directly in the folder.
std::optional<size_t> LayerOf(const LayerGroup& group, const std::string& name) {
  const std::string inFolder = name.substr(group.folder.size() + 1);
  const size_t end = inFolder.find('/');
  if (end == std::string::npos) return {};
  const auto layer = std::ranges::find(group.layers, inFolder.substr(0, end));
  if (layer == group.layers.end()) throw std::runtime_error("The list of layers lacks the folder of " + name);
  return layer - group.layers.begin();
}

// Adds everything that the unit depends on, directly or through others.
using Units = std::map<std::string, std::set<std::string>>;
void AddAll(const Units& units, const std::string& unit, std::set<std::string>& all) {
  const auto found = units.find(unit);
  if (found == units.end()) return;
  for (const std::string& next : found->second) {
    if (all.insert(next).second) AddAll(units, next, all);
  }
}

}  // namespace

TEST(LayersTest, FoldersOnlyUseLowerLayers) {
  for (const LayerGroup& group : layerGroups) {
    size_t checked = 0;
    for (const auto& [file, unit] : DependenciesBelow(group.folder)) {
      const auto from = LayerOf(group, file), to = LayerOf(group, unit);
      if (!from || !to) continue;
      EXPECT_LE(*to, *from) << file << " must not use " << unit;
      ++checked;
    }
    EXPECT_GT(checked, 50u) << group.folder;
  }
}

// Units that depend on each other can only be understood, tested and changed together.
TEST(LayersTest, OnlyFewUnitsDependOnEachOther) {
  constexpr size_t most = 8;
  Units units;
  for (const auto& [file, unit] : DependenciesBelow("game")) units[UnitOf(file)].insert(unit);
  ASSERT_GT(units.size(), 300u);
  Units all;
  for (const auto& [unit, direct] : units) AddAll(units, unit, all[unit]);
  for (const auto& [unit, needed] : all) {
    std::string group;
    size_t size = 0;
    for (const std::string& other : needed) {
      if (!all[other].contains(unit)) continue;
      group += "\n" + other;
      ++size;
    }
    ASSERT_LE(size, most) << "These units depend on each other:" << group;
  }
}

TEST(LayersTest, RulesOfAFightDontNeedARunningGame) {
  const std::regex otherFolders("#include \"game/(?!combat/|config/|foundation/|model/)");
  for (const auto& [file, text] : FilesBelow("game/combat"))
    EXPECT_FALSE(std::regex_search(text, otherFolders)) << file;
}

// The standalone game server consists of the layers up to `server`. It runs on machines without a screen, which lack
// the libraries that other parts of the engine need.
TEST(LayersTest, GameServerDoesntNeedADisplay) {
  const std::regex otherParts("#include \"engine/(?!core/|data/|scene/)");
  for (const std::string& layer : layerGroups[0].layers) {
    for (const auto& [file, text] : FilesBelow("game/" + layer))
      EXPECT_FALSE(std::regex_search(text, otherParts)) << file;
    if (layer == "server") break;
  }
}

TEST(LayersTest, RulesAndSavedDataDontUseServices) {
  const std::regex services("#include \"game/app/(App|Game|Session)\\.h\"");
  for (const char* folder : {"shop", "arena", "wheel"}) {  // the other folders with rules are below these services
    for (const auto& [file, text] : FilesBelow(std::string("game/") + folder))
      EXPECT_FALSE(std::regex_search(text, services)) << file;
  }
}

TEST(LayersTest, EngineAndServicesKnowNothingAboutTheGame) {
  for (const auto& [folder, higher] : {std::pair{"engine", "services"}, {"engine", "game"}, {"services", "game"}}) {
    for (const auto& [file, text] : FilesBelow(folder))
      EXPECT_EQ(text.find(std::string("#include \"") + higher + "/"), std::string::npos)
          << file << " must not include anything from " << higher;
  }
}

// Other folders send events to the flow instead. Two of them are exempt: creatures have a state machine of their own,
// and the foundation defines the class StateMachine.
TEST(LayersTest, OnlyTheFlowChangesItsState) {
  const LayerGroup& game = layerGroups[0];
  for (const std::string& layer : game.layers) {
    if (layer == "foundation" || layer == "creatures" || layer == "flow") continue;
    for (const auto& [file, text] : FilesBelow(game.folder + "/" + layer))
      EXPECT_EQ(text.find("ChangeState("), std::string::npos) << file;
  }
}
