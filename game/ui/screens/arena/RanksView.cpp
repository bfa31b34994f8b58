/*
 * Shows the arena rankings as one list whose content depends on the selected tab. The table `all`
 * pairs each tab with a function that builds its lines from the current arena data and marks the
 * hero's with isOwn. Refresh calls the function of the selected tab, puts the lines into the list
 * and scrolls to the first own one.
 */
#include "game/ui/screens/arena/RanksView.h"

#include <algorithm>
#include <limits>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/TabsHolder.h"
#include "game/ui/screens/arena/Leagues.h"
#include "game/ui/screens/arena/TheArena.h"
#include "game/ui/things/Hero.h"

namespace ui {

using engine::Translate;
using Line = RankRow::Line;

namespace {

// "5", "6–10", "101+"
std::string RangeOf(int first, int last) {
  // The largest int means that there is no upper limit.
  if (last == std::numeric_limits<int>::max()) return fmt::format("{}+", first);
  return first == last ? std::to_string(first) : fmt::format("{}–{}", first, last);
}

// A missing reward and one without Hard both count as 0.
int CrystalsIn(const std::optional<online::RewardDto>& reward) {
  return reward && reward->Container.Hard ? reward->Container.Hard->Amount : 0;
}

std::vector<Line> Players() {
  std::vector<online::LeaderboardEntryDto> ranks = TheArena().Season().Leaderboard;
  // Sorts a copy. Entries with the same place keep the order in which they came.
  std::ranges::stable_sort(ranks, std::less(), &online::LeaderboardEntryDto::Place);
  const int own = TheArena().Own().Place;
  std::vector<Line> lines;
  for (const auto& rank : ranks) {
    const bool isOwn = rank.Place == own;
    lines.push_back({.place = std::to_string(rank.Place),
                     .name = isOwn ? std::string(Hero().Name) : rank.CharacterName,
                     .stars = std::to_string(rank.Rating),
                     .isOwn = isOwn});
  }
  return lines;
}

// Highest first.
std::vector<Line> Leagues() {
  const online::LeaderboardEntryDto own = TheArena().Own();
  const online::LeagueDto* present = TheArena().LeagueOf(own.Rating);
  std::vector<Line> lines;
  for (const online::LeagueDto& league : TheArena().Rules().Leagues) {
    const int crystals = CrystalsIn(league.FirstEnterReward);
    // LeagueOf must return a pointer into this same list, since isOwn compares addresses: an equal
    // copy would not match. A league without crystals never counts as done.
    lines.push_back({.league = league,
                     .name = NameOf(league),
                     .stars = RangeOf(league.LowerRating, league.UpperRating),
                     .crystals = crystals,
                     .isDone = crystals > 0 && own.RatingAchieved >= league.LowerRating,
                     .isOwn = &league == present});
  }
  // The rules must list the leagues from lowest to highest for this to put the highest on top.
  std::ranges::reverse(lines);
  return lines;
}

std::vector<Line> Prizes() {
  const online::LeaderboardEntryDto own = TheArena().Own();
  const auto holds = [](int first, int value, int last) { return first <= value && value <= last; };
  constexpr int lastCup = 9;
  std::vector<Line> lines;
  // A prize for places 6 to 10 gets the cup of place 6; one that starts at place 10 gets none.
  for (const auto& prize : TheArena().Rules().SeasonEndTopPlacesRewards)
    lines.push_back({.cup = prize.LowerPlace <= lastCup ? prize.LowerPlace : 0,
                     .name = Translate("arena_place", RangeOf(prize.LowerPlace, prize.UpperPlace)),
                     .crystals = CrystalsIn(prize.TopPlacesReward),
                     .isOwn = holds(prize.LowerPlace, own.Place, prize.UpperPlace)});
  // The hero can match a row here as well as one above; Refresh then scrolls to the upper one.
  for (const auto& prize : TheArena().Prizes())
    lines.push_back({.name = RangeOf(prize.MinRating, prize.MaxRating) + " <sprite name=\"star\"/>",
                     .crystals = prize.CrystalsBySeasonEnd,
                     .isOwn = holds(prize.MinRating, own.Stars, prize.MaxRating)});
  return lines;
}

// Empty until the server has ranked the hero.
std::string OwnStanding() {
  const online::LeaderboardEntryDto own = TheArena().Own();
  if (own.Place <= 0) return {};
  const online::LeagueDto* league = TheArena().LeagueOf(own.Rating);
  // Without a league, its separator goes too, so the text starts with the place.
  return fmt::format("{}{} · {}", league ? NameOf(*league) + " · " : "", Translate("arena_place", own.Place),
                     Translate("arena_stars", own.Stars));
}

struct Tab {
  std::string_view name;
  std::vector<Line> (*lines)();
};
constexpr Tab all[] = {{"Players", Players}, {"Leagues", Leagues}, {"Season", Prizes}};

}  // namespace

void RanksView::Describe(engine::Description<RanksView>& d) {
  FIELDS(tabs, list, own);
}

void RanksView::OnCreate() {
  Follow(tabs->OnTabSelected);
  Follow(TheArena().OnChanged);
}

void RanksView::Refresh() {
  own->SetText(OwnStanding());
  // The result of find is used unchecked, so each name that Selected can return needs an entry in
  // `all`.
  std::vector<Line> lines = std::ranges::find(all, tabs->Selected(), &Tab::name)->lines();
  // Must be found before the lines are moved into the list. If none is the hero's, it equals their
  // number.
  const auto place = std::ranges::find(lines, true, &Line::isOwn) - lines.begin();
  const bool hasOwn = place < std::ssize(lines);
  list->ShowEach<RankRow>(std::move(lines), [](RankRow& row, const Line& line) { row.Show(line); });
  if (hasOwn) list->BringIntoSight(static_cast<int>(place));
}

}  // namespace ui
