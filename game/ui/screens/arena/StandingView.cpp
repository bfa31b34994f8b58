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

// Not before the screen has come, so that the player sees it.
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

bool StandingView::IsMoving() const {
  return std::ranges::any_of(star->Owner().Parent()->AllBelow<LeagueStar>(), &LeagueStar::IsMoving);
}

void StandingView::Refresh() {
  const online::LeaderboardEntryDto own = TheArena().Own();
  place->SetText(own.Place > 0 ? fmt::format("#{}", own.Place) : "");
  const online::LeagueDto* now = TheArena().LeagueOf(own.Rating);
  content->SetActive(now != nullptr);
  if (!now) return;
  ShowLeague(*now);
  ShowStars(*now, own.Rating - now->LowerRating);
}

void StandingView::ShowLeague(const online::LeagueDto& now) {
  ShowBadge(*badge, now);
  league->SetText(NameOf(now));
  const int before = std::exchange(shownLeague, now.Id);
  if (before != none && before != now.Id) badge->Owner().Need<Motion>().Play();
}

void StandingView::ShowStars(const online::LeagueDto& now, int won) {
  const int all = StarsOf(now);
  count->SetText(std::to_string(won + 1));
  count->Owner().SetActive(all == 0);
  ShowEach(star, std::views::iota(0, std::max(all, 1)),
           [&](LeagueStar& each, int number) { each.Show(number < won || all == 0); });
}

}  // namespace ui
