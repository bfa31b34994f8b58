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
    brightness = engine::MoveTowards(brightness, goal, engine::Time::RealDelta() / duration);
  light->SetAlpha(brightness);
  light->Owner().SetScale(1 + growth * (1 - brightness));  // it shrinks to its normal size while it lights up
}

void StandingView::Describe(engine::Description<StandingView>& d) {
  FIELDS(content, badge, league, place, count, star);
}

std::vector<LeagueStar*> StandingView::Stars() const {
  return star->Owner().Parent()->AllInSubtree<LeagueStar>();
}
bool StandingView::AreStarsMoving() const {
  return std::ranges::any_of(Stars(), &LeagueStar::IsMoving);
}
bool StandingView::IsMoving() const {
  if (!content->Active()) return false;
  return nextLeague || AreStarsMoving() || badge->Owner().Need<Motion>().IsPlaying();
}

void StandingView::Refresh() {
  const online::LeaderboardEntryDto entry = TheArena().OwnEntry();
  place->SetText(entry.Place > 0 ? fmt::format("#{}", entry.Place) : "");
  const online::LeagueDto* current = TheArena().LeagueOf(entry.Rating);
  content->SetActive(current != nullptr);
  nextLeague.reset();
  if (!current) return;

  // A victory adds a star, so a promotion leads from the highest rating of a league to the next rating.
  const bool isPromoted = shownLeague && shownLeague->UpperRating == entry.Rating - 1;
  if (isPromoted) {
    ShowStars(*shownLeague, entry.Rating);  // lights up the last star
    nextLeague = *current;
  } else {
    ShowLeague(*current, entry.Rating);
  }
}

void StandingView::OnUpdate() {
  if (!nextLeague || AreStarsMoving()) return;
  ShowLeague(*nextLeague, nextLeague->LowerRating);
  nextLeague.reset();
}

void StandingView::ShowLeague(const online::LeagueDto& current, int rating) {
  ShowBadge(*badge, current);
  league->SetText(NameOf(current));

  const std::optional<online::LeagueDto> previous = std::exchange(shownLeague, current);
  const bool isOtherLeague = !previous || previous->Id != current.Id;
  if (isOtherLeague) {
    // Start without an animation. But after a demotion, start with all stars lit, so that the player sees the lost ones
    // go out.
    const bool isDemotion = previous && current.LowerRating < previous->LowerRating;
    const int ratingAtStart = isDemotion ? current.UpperRating + 1 : rating;
    ShowStars(current, ratingAtStart);
    for (LeagueStar* each : Stars()) each->SkipAnimation();
    if (previous) badge->Owner().Need<Motion>().Play();
  }
  ShowStars(current, rating);  // animates the stars that were won or lost
}

// A league with too many stars shows a single one, which is always lit, and their number. It starts at 1, because
// getting into the league counts as the first star.
void StandingView::ShowStars(const online::LeagueDto& shown, int rating) {
  const int starsWon = rating - shown.LowerRating;
  const int starCount = StarsOf(shown);  // 0 if there are too many
  const bool hasNumber = starCount == 0;
  count->Owner().SetActive(hasNumber);
  if (hasNumber) {
    count->SetText(std::to_string(starsWon + 1));
    ShowEach(star, std::views::single(0), [](LeagueStar& each, int) { each.Show(true); });
  } else {
    ShowEach(star, std::views::iota(0, starCount), [&](LeagueStar& each, int number) { each.Show(number < starsWon); });
  }
}

}  // namespace ui
