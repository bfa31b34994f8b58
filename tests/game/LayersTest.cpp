#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "engine/data/Files.h"

namespace {

using std::filesystem::path;

// The subfolders of a path as layers, from the lowest up. Each may only include files from those before it.
struct LayerGroup {
  std::string folder;
  std::vector<std::string> layers;
};

const LayerGroup layerGroups[] = {
    {"game", {"foundation", "loading",      "config", "online",    "app",      "assets",   "model",
              "combat",     "presentation", "world",  "creatures", "level",    "shop",     "account",
              "server",     "arena",        "wheel",  "ui",        "tutorial", "devtools", "flow"}},
    {"game/ui", {"windows", "controls", "common", "screens"}},
    {"engine/render", {"device", "shapes", "drawing", "components"}},
};

bool IsForbidden(const LayerGroup& group, const std::string& from, const std::string& to) {
  return std::ranges::find(group.layers, to) > std::ranges::find(group.layers, from);
}

using Texts = std::vector<std::pair<std::string, std::string>>;

// File names and contents.
Texts TextsBelow(const path& folder) {
  Texts texts;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    const std::string name = entry.path().filename().string();
    if (entry.is_regular_file()) texts.emplace_back(name, engine::ReadFile(entry.path()));
  }
  return texts;
}

// A unit is a header with its source file, named without extension: "game/app/Game". Lists the units that each
// includes.
using Units = std::map<std::string, std::set<std::string>>;

Units UnitsOfTheGame() {
  const std::regex include("#include \"(game/[^\"]+)\\.h\"");
  Units units;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(path(PROJECT_FOLDER) / "game")) {
    if (!entry.is_regular_file()) continue;
    const std::string text = engine::ReadFile(entry.path());
    const std::string unit = relative(entry.path(), PROJECT_FOLDER).replace_extension().string();
    for (std::sregex_iterator found(text.begin(), text.end(), include), end; found != end; ++found)
      units[unit].insert(found->str(1));
  }
  return units;
}

// Adds everything that the unit includes, directly or through others.
void AddIncluded(const Units& units, const std::string& unit, std::set<std::string>& included) {
  const auto found = units.find(unit);
  if (found == units.end()) return;
  for (const std::string& next : found->second) {
    if (included.insert(next).second) AddIncluded(units, next, included);
  }
}

}  // namespace

TEST(LayersTest, FoldersIncludeOnlyLowerLayers) {
  for (const LayerGroup& group : layerGroups) {
    const std::regex include("#include \"" + group.folder + "/(\\w+)/([^\"]+)\"");
    size_t includes = 0;
    for (const auto& entry : std::filesystem::directory_iterator(path(PROJECT_FOLDER) / group.folder)) {
      if (!entry.is_directory()) continue;
      const std::string layer = entry.path().filename().string();
      ASSERT_NE(std::ranges::find(group.layers, layer), group.layers.end())
          << layer << " is missing from the list of folders";
      for (const auto& [file, text] : TextsBelow(entry.path())) {
        for (std::sregex_iterator found(text.begin(), text.end(), include), end; found != end; ++found, ++includes)
          EXPECT_FALSE(IsForbidden(group, layer, found->str(1)))
              << layer << "/" << file << " must not include " << found->str(1) << "/" << found->str(2);
      }
    }
    EXPECT_GT(includes, 50u) << group.folder;
  }
}

// Units that include each other can only be understood, tested and changed together.
TEST(LayersTest, OnlyFewUnitsIncludeEachOther) {
  constexpr size_t most = 10;
  const Units units = UnitsOfTheGame();
  ASSERT_GT(units.size(), 300u);
  std::map<std::string, std::set<std::string>> included;
  for (const auto& [unit, direct] : units) AddIncluded(units, unit, included[unit]);
  for (const auto& [unit, all] : included) {
    std::string cycle;
    size_t size = 0;
    for (const std::string& other : all) {
      if (!included[other].contains(unit)) continue;
      cycle += "\n" + other;
      ++size;
    }
    ASSERT_LE(size, most) << "These units include each other:" << cycle;
  }
}

TEST(LayersTest, RulesOfAFightDontNeedARunningGame) {
  const std::regex otherFolders("#include \"game/(?!combat/|config/|foundation/|model/)");
  for (const auto& [file, text] : TextsBelow(path(PROJECT_FOLDER) / "game/combat"))
    EXPECT_FALSE(std::regex_search(text, otherFolders)) << file;
}

TEST(LayersTest, RulesAndSavedDataDontUseServices) {
  const std::regex services("#include \"game/app/(App|Game|Session)\\.h\"");
  for (const char* folder : {"model", "combat", "shop", "server", "arena", "wheel"}) {
    for (const auto& [file, text] : TextsBelow(path(PROJECT_FOLDER) / "game" / folder))
      EXPECT_FALSE(std::regex_search(text, services)) << folder << "/" << file;
  }
}

TEST(LayersTest, EngineAndServicesKnowNothingAboutTheGame) {
  for (const auto& [folder, higher] : {std::pair{"engine", "services"}, {"engine", "game"}, {"services", "game"}}) {
    for (const auto& [file, text] : TextsBelow(path(PROJECT_FOLDER) / folder))
      EXPECT_EQ(text.find(std::string("#include \"") + higher + "/"), std::string::npos)
          << folder << "/" << file << " must not include anything from " << higher;
  }
}

// Other folders send events to the flow instead. Two of them are exempt: creatures have a state machine of their own,
// and the foundation defines the class StateMachine.
TEST(LayersTest, OnlyTheFlowChangesItsState) {
  const LayerGroup& game = layerGroups[0];
  for (const std::string& layer : game.layers) {
    const path folder = path(PROJECT_FOLDER) / game.folder / layer;
    if (layer == "foundation" || layer == "creatures" || layer == "flow" || !exists(folder)) continue;
    for (const auto& [file, text] : TextsBelow(folder))
      EXPECT_EQ(text.find("ChangeState("), std::string::npos) << layer << "/" << file;
  }
}
