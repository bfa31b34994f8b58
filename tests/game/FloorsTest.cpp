/*
 * Reads the project's source files as text and checks two rules on them: which folders may include
 * which, and where `ChangeState(` may appear. The order of the names in `houses` is the rule
 * itself, so moving a name changes what is allowed. A folder found on disk must be in its list.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

#include "engine/data/Content.h"

namespace {

using std::filesystem::path;

// The subfolders of a path as layers, from the lowest up. Each may only include files from those before it.
struct House {
  std::string folder;
  std::vector<std::string> floors;
};

// The second test takes the first entry as the game, so that one must stay in front.
const House houses[] = {
    {"game",
     {"foundation", "loading", "config",  "online", "app",   "assets", "model", "presentation", "combat",   "creatures",
      "world",      "shop",    "account", "server", "arena", "wheel",  "ui",    "tutorial",     "devtools", "flow"}},
    {"game/ui", {"windows", "controls", "things", "screens"}},
    {"engine/render", {"device", "shapes", "drawing", "seen"}},
};

// Allowed exceptions, because attacks fly through rooms and hit creatures.
const std::pair<std::string, std::string> natural[] = {
    {"combat", "creatures"}, {"combat", "world"}, {"creatures", "world"}};

bool GoesUp(const House& house, const std::string& from, const std::string& to) {
  if (std::ranges::find(natural, std::pair(from, to)) != std::end(natural)) return false;
  // An unlisted target gives the end of the list, which lies behind every floor and so counts as
  // going up. A floor that includes itself compares equal and passes. From "config" to "loading"
  // is position 2 to 1 and therefore allowed.
  return std::ranges::find(house.floors, to) > std::ranges::find(house.floors, from);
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

}  // namespace

TEST(Floors, SeeOnlyThoseBelowThem) {
  for (const House& house : houses) {
    // The first group is the folder directly below the house. An include of "game/ui/windows/A.h"
    // gives "ui" for the house `game` and "windows" for `game/ui`, so files in `game/ui` are
    // checked against both lists.
    const std::regex include("#include \"" + house.folder + "/(\\w+)/([^\"]+)\"");
    size_t seen = 0;
    for (const auto& entry : std::filesystem::directory_iterator(path(PROJECT_FOLDER) / house.folder)) {
      if (!entry.is_directory()) continue;
      const std::string floor = entry.path().filename().string();
      ASSERT_NE(std::ranges::find(house.floors, floor), house.floors.end())
          << floor << " is missing from the list of folders";
      for (const auto& [file, text] : TextsBelow(entry.path())) {
        for (std::sregex_iterator found(text.begin(), text.end(), include), end; found != end; ++found, ++seen)
          EXPECT_FALSE(GoesUp(house, floor, found->str(1)))
              << floor << "/" << file << " must not include " << found->str(1) << "/" << found->str(2);
      }
    }
    // Without this, a pattern that matches nothing would let the test pass with nothing checked.
    EXPECT_GT(seen, 50u) << house.folder;
  }
}

// Everything else sends events to the flow. Creatures are exempt, because they have a state machine of their own.
TEST(Floors, LeaveItToTheFlowToChangeItsState) {
  const House& game = houses[0];
  for (const std::string& floor : game.floors) {
    const path folder = path(PROJECT_FOLDER) / game.folder / floor;
    // The list may name folders that don't exist, and the directory iterator would throw for
    // these.
    if (floor == "foundation" || floor == "creatures" || floor == "flow" || !exists(folder)) continue;
    for (const auto& [file, text] : TextsBelow(folder))
      EXPECT_EQ(text.find("ChangeState("), std::string::npos) << floor << "/" << file;
  }
}
