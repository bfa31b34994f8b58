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
  constexpr float time = 0.25f, larger = 0.3f;
  if (Owner().GetAbove<engine::Popup>()->State() == engine::PopupState::Shown)
    lit = engine::MoveTowards(lit, goal, engine::Time::RealDelta() / time);
  light->SetAlpha(lit);
  light->Owner().SetScale(1 + larger * (1 - lit));
}

void StandingView::Describe(engine::Description<StandingView>& d) {
  FIELDS(content, badge, league, place, count, star);
}

void StandingView::OnCreate() {
  Follow(TheArena().OnChanged);
}

std::vector<LeagueStar*> StandingView::Stars() const {
  return star->Owner().Parent()->AllBelow<LeagueStar>();
}
bool StandingView::AreStarsMoving() const {
  return std::ranges::any_of(Stars(), &LeagueStar::IsMoving);
}
bool StandingView::IsMoving() const {
  if (!content->Active()) return false;
  return isFilling || AreStarsMoving() || badge->Owner().Need<Motion>().IsPlaying();
}

void StandingView::OnUpdate() {
  if (isFilling && !AreStarsMoving()) MarkOld();
}

void StandingView::Refresh() {
  const online::LeaderboardEntryDto own = TheArena().Own();
  place->SetText(own.Place > 0 ? fmt::format("#{}", own.Place) : "");
  const online::LeagueDto* now = TheArena().LeagueOf(own.Rating);
  content->SetActive(now != nullptr);
  isFilling = now && FillLastLeague(own.Rating);
  if (!now || isFilling) return;
  ShowStars(*now, own.Rating - now->LowerRating);
  ShowLeague(*now);
}

// On promotion, first light up the last star of the old league.
bool StandingView::FillLastLeague(int rating) {
  const online::LeagueDto* last = TheArena().LeagueOf(rating - 1);
  if (!last || last->Id != shownLeague || rating <= last->UpperRating) return false;
  ShowStars(*last, rating - last->LowerRating);
  return AreStarsMoving();
}

void StandingView::ShowLeague(const online::LeagueDto& now) {
  ShowBadge(*badge, now);
  league->SetText(NameOf(now));
  const int before = std::exchange(shownLeague, now.Id);
  if (before == now.Id) return;
  const bool hasFallen = before != none && now.Id > before;
  for (LeagueStar* each : Stars()) each->Begin(hasFallen);
  if (before != none) badge->Owner().Need<Motion>().Play();
}

void StandingView::ShowStars(const online::LeagueDto& now, int won) {
  const int all = StarsOf(now);
  count->SetText(std::to_string(won + 1));
  count->Owner().SetActive(all == 0);
  ShowEach(star, std::views::iota(0, std::max(all, 1)),
           [&](LeagueStar& each, int number) { each.Show(number < won || all == 0); });
}

}  // namespace ui
