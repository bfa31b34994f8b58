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
  return isCompletingLeague || AreStarsMoving() || badge->Owner().Need<Motion>().IsPlaying();
}

void StandingView::Refresh() {
  const online::LeaderboardEntryDto entry = TheArena().OwnEntry();
  place->SetText(entry.Place > 0 ? fmt::format("#{}", entry.Place) : "");
  const online::LeagueDto* current = TheArena().LeagueOf(entry.Rating);
  content->SetActive(current != nullptr);
  isCompletingLeague = false;
  if (!current) return;

  // First step of a promotion: the last star of the old league lights up.
  if (const online::LeagueDto* completed = LeagueJustCompleted(entry.Rating)) {
    ShowStars(*completed, entry.Rating);
    isCompletingLeague = AreStarsMoving();
  }
  // Second step, and the only one without a promotion
  if (!isCompletingLeague) ShowLeague(*current, entry.Rating);
}

// Once the last star is lit, refreshes again. That leads to the second step, because no star moves any more.
void StandingView::OnUpdate() {
  if (isCompletingLeague && !AreStarsMoving()) Invalidate();
}

// Returns the league that the view still shows if the hero has just left it by winning its last star. Otherwise null.
const online::LeagueDto* StandingView::LeagueJustCompleted(int rating) const {
  const online::LeagueDto* before = TheArena().LeagueOf(rating - 1);
  if (!before || before->Id != shownLeague) return nullptr;
  const bool isPromoted = rating > before->UpperRating;
  return isPromoted ? before : nullptr;
}

void StandingView::ShowLeague(const online::LeagueDto& current, int rating) {
  ShowBadge(*badge, current);
  league->SetText(NameOf(current));
  ShowStars(current, rating);

  const int previousLeague = std::exchange(shownLeague, current.Id);
  if (previousLeague == current.Id) return;  // stars that were won or lost in the same league are animated
  const bool isDemotion = previousLeague != none && current.Id > previousLeague;
  for (LeagueStar* each : Stars()) {
    if (isDemotion)
      each->StartLit();  // then the player sees how the hero loses a star
    else
      each->SkipAnimation();
  }
  if (previousLeague != none) badge->Owner().Need<Motion>().Play();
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
