/*
 * Lists players, leagues or season prizes, depending on the tab, along with the hero's own
 * standing. Refresh rebuilds the rows from the current arena data each time. Scrolling is a
 * separate request: Open and a tab change go through ShowOwnRow, which sets mustShowOwnRow and
 * invalidates the window, and the first refresh that has rows scrolls the list and clears the
 * flag.
 */
#include "game/ui/screens/arena/RanksWindow.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/ui/common/Hero.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/Tabs.h"
#include "game/ui/screens/arena/Leagues.h"
#include "game/ui/screens/arena/TheArena.h"

namespace ui {

using engine::Translate;
using RowData = RankRow::Data;

namespace {

// "5", "6–10", "101+"
std::string RangeOf(int first, int last) {
  // Checked first, as the largest int stands for an open end and must not be printed.
  if (last == std::numeric_limits<int>::max()) return fmt::format("{}+", first);
  return first == last ? std::to_string(first) : fmt::format("{}–{}", first, last);
}

int CrystalsIn(const std::optional<online::RewardDto>& reward) {
  // Both the reward and its Hard part may be missing.
  return reward && reward->Container.Hard ? reward->Container.Hard->Amount : 0;
}

std::vector<RowData> Players() {
  std::vector<online::LeaderboardEntryDto> ranks = TheArena().Season().Leaderboard;
  std::ranges::stable_sort(ranks, std::less(), &online::LeaderboardEntryDto::Place);
  const int ownPlace = TheArena().OwnEntry().Place;
  std::vector<RowData> rows;
  for (const auto& rank : ranks) {
    // The hero is recognised by place, and shown under the name from Hero() instead of the one on
    // the leaderboard.
    const bool isOwn = rank.Place == ownPlace;
    rows.push_back({.place = std::to_string(rank.Place),
                    .name = isOwn ? std::string(Hero().name) : rank.CharacterName,
                    .stars = std::to_string(rank.Rating),
                    .isOwn = isOwn});
  }
  return rows;
}

// Highest first.
std::vector<RowData> Leagues() {
  const online::LeaderboardEntryDto own = TheArena().OwnEntry();
  const online::LeagueDto* currentLeague = TheArena().LeagueOf(own.Rating);
  std::vector<RowData> rows;
  for (const online::LeagueDto& league : TheArena().Rules().Leagues) {
    const int crystals = CrystalsIn(league.FirstEnterReward);
    // With a LowerRating of 10 and crystals to give, the row is done from a RatingAchieved of 10
    // on, whatever the present Rating. As isOwn compares addresses, `league` must stay a reference
    // and LeagueOf must point into this list.
    rows.push_back({.league = league,
                    .name = NameOf(league),
                    .stars = RangeOf(league.LowerRating, league.UpperRating),
                    .crystals = crystals,
                    .isDone = crystals > 0 && own.RatingAchieved >= league.LowerRating,
                    .isOwn = &league == currentLeague});
  }
  // Relies on the rules listing the leagues in ascending order.
  std::ranges::reverse(rows);
  return rows;
}

std::vector<RowData> Prizes() {
  const online::LeaderboardEntryDto own = TheArena().OwnEntry();
  // Both limits belong to the range: with 6 to 10, places 6 and 10 match, but 11 doesn't.
  const auto isBetween = [](int first, int value, int last) { return first <= value && value <= last; };
  constexpr int lastCup = 9;  // only places with a single digit have one
  std::vector<RowData> rows;
  for (const auto& prize : TheArena().Rules().SeasonEndTopPlacesRewards)
    rows.push_back({.cup = prize.LowerPlace <= lastCup ? prize.LowerPlace : 0,
                    .name = Translate("arena_place", RangeOf(prize.LowerPlace, prize.UpperPlace)),
                    .crystals = CrystalsIn(prize.TopPlacesReward),
                    .isOwn = isBetween(prize.LowerPlace, own.Place, prize.UpperPlace)});
  // Despite the names of their limits, these prizes depend on the stars, not on the rating.
  for (const auto& prize : TheArena().Prizes())
    rows.push_back({.name = RangeOf(prize.MinRating, prize.MaxRating) + " <sprite name=\"star\"/>",
                    .crystals = prize.CrystalsBySeasonEnd,
                    .isOwn = isBetween(prize.MinRating, own.Stars, prize.MaxRating)});
  return rows;
}

// Empty until the server has ranked the hero.
std::string OwnStanding() {
  const online::LeaderboardEntryDto own = TheArena().OwnEntry();
  if (own.Place <= 0) return {};
  const online::LeagueDto* league = TheArena().LeagueOf(own.Rating);
  return fmt::format("{}{} · {}", league ? NameOf(*league) + " · " : "", Translate("arena_place", own.Place),
                     Translate("arena_stars", own.Rating));
}

struct Tab {
  std::string_view name;
  // Called on each refresh, for the selected tab only.
  std::vector<RowData> (*rows)();
  const char* whenPaid;  // translation key: when the crystals on this tab are paid; empty if it has none
};
// The names must match those that Selected returns, because Refresh uses the result of find
// unchecked.
constexpr Tab allTabs[] = {
    {"Players", Players, ""}, {"Leagues", Leagues, "arena_leagueprizes"}, {"Season", Prizes, "arena_seasonprizes"}};

}  // namespace

void RanksWindow::Describe(engine::Description<RanksWindow>& d) {
  FIELDS(tabs, list, own, whenPaid);
}

void RanksWindow::OnCreate() {
  Listen(tabs->onTabSelected, [this] { ShowOwnRow(); });
}

// Asks for scrolling even if the same tab is still selected from last time.
void RanksWindow::Open() {
  Window::Open();
  ShowOwnRow();
}

// Only notes the request, because the rows of a newly selected tab aren't built until Refresh.
void RanksWindow::ShowOwnRow() {
  mustShowOwnRow = true;
  Invalidate();
}

void RanksWindow::Refresh() {
  own->SetText(OwnStanding());
  const Tab& tab = *std::ranges::find(allTabs, tabs->Selected(), &Tab::name);
  whenPaid->SetText(Translate(tab.whenPaid));
  std::vector<RowData> rows = tab.rows();
  // With 30 rows and the hero in the twelfth, this is 11; without an own row it is 30.
  const auto ownIndex = std::ranges::find(rows, true, &RowData::isOwn) - rows.begin();
  const bool hasOwn = ownIndex < std::ssize(rows);
  // Must be read before the rows are moved into the list.
  const bool isLoaded = !rows.empty();
  list->ShowEach<RankRow>(std::move(rows), [](RankRow& row, const RowData& data) { row.Show(data); });
  // While there are no rows, the && skips the exchange, so the request waits for a refresh that
  // has some. Without an own row, the list goes to its top instead of keeping the position from
  // the previous tab.
  if (isLoaded && std::exchange(mustShowOwnRow, false)) list->ScrollIntoView(hasOwn ? static_cast<int>(ownIndex) : 0);
}

}  // namespace ui
