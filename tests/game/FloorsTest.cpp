#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

#include "engine/data/Files.h"

namespace {

// The folders of the game from the ground up. Each sees only those before it.
const std::vector<std::string> floors = {
    "foundation", "loading", "config",  "online", "app",   "assets", "model", "presentation", "combat",   "creatures",
    "world",      "shop",    "account", "server", "arena", "wheel",  "ui",    "tutorial",     "devtools", "flow"};
// A blow flies in a room and hits who stands there.
const std::pair<std::string, std::string> natural[] = {
    {"combat", "creatures"}, {"combat", "world"}, {"creatures", "world"}};

bool GoesUp(const std::string& from, const std::string& to) {
  if (std::ranges::find(natural, std::pair(from, to)) != std::end(natural)) return false;
  return std::ranges::find(floors, to) > std::ranges::find(floors, from);
}

}  // namespace

TEST(Floors, SeeOnlyThoseBelowThem) {
  const std::filesystem::path game = std::filesystem::path(PROJECT_FOLDER) / "game";
  const std::regex include("#include \"game/(\\w+)/([^\"]+)\"");
  int files = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(game)) {
    const std::string file = entry.path().lexically_relative(game).string();
    const std::string floor = file.substr(0, file.find('/'));
    if (!entry.is_regular_file() || floor == file) continue;
    ++files;
    ASSERT_NE(std::ranges::find(floors, floor), floors.end()) << file << " stands on no floor";
    const std::string text = engine::Files(entry.path().parent_path()).Read(entry.path().filename().string());
    for (std::sregex_iterator found(text.begin(), text.end(), include), end; found != end; ++found)
      EXPECT_FALSE(GoesUp(floor, found->str(1))) << file << " sees " << found->str(1) << "/" << found->str(2);
  }
  EXPECT_GT(files, 300);
}
