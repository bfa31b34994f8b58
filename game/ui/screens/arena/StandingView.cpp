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

  if (const online::LeagueDto* completed = CompletedLeague(entry.Rating)) {
    ShowStars(*completed, entry.Rating);
    isCompletingLeague = AreStarsMoving();
    if (isCompletingLeague) return;  // the new league has to wait
  }
  ShowStars(*current, entry.Rating);
  ShowLeague(*current);
}

void StandingView::OnUpdate() {
  const bool isComplete = isCompletingLeague && !AreStarsMoving();
  if (isComplete) Invalidate();  // Refresh() now shows the new league
}

// Returns the league that the view still shows if the hero has just left it by winning its last star. Otherwise null.
const online::LeagueDto* StandingView::CompletedLeague(int rating) const {
  const online::LeagueDto* before = TheArena().LeagueOf(rating - 1);
  if (!before || before->Id != shownLeague) return nullptr;
  const bool isPromoted = rating > before->UpperRating;
  return isPromoted ? before : nullptr;
}

void StandingView::ShowLeague(const online::LeagueDto& current) {
  ShowBadge(*badge, current);
  league->SetText(NameOf(current));
  if (current.Id == shownLeague) return;

  const bool isFirst = shownLeague == none;
  const bool isDemotion = !isFirst && current.Id > shownLeague;  // the highest league has ID 0
  shownLeague = current.Id;
  for (LeagueStar* each : Stars()) {
    if (isDemotion)
      each->StartLit();  // the player sees how the hero loses a star
    else
      each->SkipAnimation();
  }
  if (!isFirst) badge->Owner().Need<Motion>().Play();
}

void StandingView::ShowStars(const online::LeagueDto& current, int rating) {
  const int starsWon = rating - current.LowerRating;
  const int starCount = StarsOf(current);
  const bool isCounted = starCount == 0;
  count->Owner().SetActive(isCounted);
  if (isCounted) {  // a single star that is always lit, with a number; the first one is for getting into the league
    count->SetText(std::to_string(starsWon + 1));
    ShowEach(star, std::views::single(0), [](LeagueStar& each, int) { each.Show(true); });
  } else {
    ShowEach(star, std::views::iota(0, starCount), [&](LeagueStar& each, int number) { each.Show(number < starsWon); });
  }
}

}  // namespace ui
