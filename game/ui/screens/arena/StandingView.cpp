#include "game/ui/screens/arena/StandingView.h"

#include <algorithm>
#include <ranges>

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Popup.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/screens/arena/Leagues.h"
#include "game/ui/screens/arena/TheArena.h"

namespace ui {

void LeagueStar::Describe(engine::Description<LeagueStar>& d) {
  FIELDS(light);
}

// Waits until the screen has fully opened, so that the player sees the change.
void LeagueStar::OnUpdate() {
  constexpr float duration = 0.25f, growth = 0.3f;
  if (Owner().GetInAncestors<engine::Popup>()->State() == engine::PopupState::Shown)
    lit = engine::MoveTowards(lit, goal, engine::Time::RealDelta() / duration);
  light->SetAlpha(lit);
  light->Owner().SetScale(1 + growth * (1 - lit));
}

void StandingView::Describe(engine::Description<StandingView>& d) {
  FIELDS(content, badge, league, place, count, star);
}

void StandingView::OnCreate() {
  RefreshOn(TheArena().OnChanged);
}

std::vector<LeagueStar*> StandingView::Stars() const {
  return star->Owner().Parent()->AllInSubtree<LeagueStar>();
}
bool StandingView::AreStarsMoving() const {
  return std::ranges::any_of(Stars(), &LeagueStar::IsMoving);
}
bool StandingView::IsMoving() const {
  if (!content->Active()) return false;
  return isFilling || AreStarsMoving() || badge->Owner().Need<Motion>().IsPlaying();
}

void StandingView::OnUpdate() {
  if (isFilling && !AreStarsMoving()) Invalidate();
}

void StandingView::Refresh() {
  const online::LeaderboardEntryDto entry = TheArena().OwnEntry();
  place->SetText(entry.Place > 0 ? fmt::format("#{}", entry.Place) : "");
  const online::LeagueDto* current = TheArena().LeagueOf(entry.Rating);
  content->SetActive(current != nullptr);
  isFilling = current && FillLastLeague(entry.Rating);
  if (!current || isFilling) return;
  ShowStars(*current, entry.Rating - current->LowerRating);
  ShowLeague(*current);
}

// On promotion, first light up the last star of the old league.
bool StandingView::FillLastLeague(int rating) {
  const online::LeagueDto* previous = TheArena().LeagueOf(rating - 1);
  if (!previous || previous->Id != shownLeague || rating <= previous->UpperRating) return false;
  ShowStars(*previous, rating - previous->LowerRating);
  return AreStarsMoving();
}

void StandingView::ShowLeague(const online::LeagueDto& current) {
  ShowBadge(*badge, current);
  league->SetText(NameOf(current));
  const int previousLeague = std::exchange(shownLeague, current.Id);
  if (previousLeague == current.Id) return;
  const bool wasDemoted = previousLeague != none && current.Id > previousLeague;  // the highest league has the id 0
  for (LeagueStar* each : Stars()) each->Begin(wasDemoted);
  if (previousLeague != none) badge->Owner().Need<Motion>().Play();
}

void StandingView::ShowStars(const online::LeagueDto& current, int won) {
  const int starCount = StarsOf(current);
  const bool showsNumber = starCount == 0;  // in such a league, reaching it counts as the first star
  count->SetText(std::to_string(won + 1));
  count->Owner().SetActive(showsNumber);
  ShowEach(star, std::views::iota(0, std::max(starCount, 1)),
           [&](LeagueStar& each, int number) { each.Show(number < won || showsNumber); });
}

}  // namespace ui
