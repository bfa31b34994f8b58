/*
 * Checks how combinations of props are drawn and loaded. Drawing is tested with a small set made
 * by hand, and loading with the game's own themes and with a broken file.
 */
#include "game/run/items/PropsThemes.h"

#include <gmock/gmock.h>

#include <fstream>

#include "engine/data/Content.h"
#include "game/config/DungeonThemes.h"
#include "tests/support/TempFolder.h"

using namespace run;
using world::CombinationInfo;

TEST(RecentCombinationsTest, CombinationsDontRepeatWithinTwoRooms) {
  // Three combinations are the fewest with which this can work: two are excluded by the previous
  // draws, so from the third draw on exactly one is left.
  const ThemeProps props{.combinations = {{{true, false, false}}, {{false, true, false}}, {{false, false, true}}}};
  engine::Random random(1);
  RecentCombinations recent;
  std::vector<CombinationInfo> drawn;
  for (int i = 0; i < 20; ++i) drawn.push_back(recent.GetNextCombination(props, random));
  for (size_t i = 2; i < drawn.size(); ++i) {
    EXPECT_NE(drawn[i], drawn[i - 1]);
    EXPECT_NE(drawn[i], drawn[i - 2]);
  }
}

TEST(PropsThemesTest, EveryThemeHasAFlagForEachProp) {
  const auto themes = run::PropsThemes::Load();
  for (const config::Theme theme : config::dungeonThemes) {
    const ThemeProps& props = themes.Get(theme);
    EXPECT_FALSE(props.combinations.empty());
    for (const CombinationInfo& combination : props.combinations)
      EXPECT_EQ(combination.bitMask.size(), props.names.size());
  }
}

TEST(PropsThemesTest, ErrorNamesTheFile) {
  const TempFolder folder;
  const auto file = folder.path / "themes.json";
  std::ofstream(file) << R"({"themes": "none"})";
  // This setting is global, so the empty map below has to undo it; otherwise later tests would be
  // sent to a deleted file. EXPECT_THAT lets the test go on to that line even if it fails.
  engine::SetDownloadedContent({{"settings/PropsThemes.json", file}});
  EXPECT_THAT(PropsThemes::Load, testing::ThrowsMessage<std::runtime_error>(testing::StartsWith(file.string())));
  engine::SetDownloadedContent({});
}
