/*
 * Shows a badge when the current count of some kind of news is higher than the count last seen. A
 * table gives each kind its counting function and, for some, the state of the game in which the
 * player sees it. Kinds without such a state keep `seen` at 0, so their badge stays for as long as
 * there is something to count.
 */
#include "game/ui/screens/menu/NewsBadge.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "game/account/Rewards.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/arena/Arena.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/controls/GateLock.h"
#include "game/wheel/Wheel.h"

namespace ui {

using app::App;

namespace {

// A reward keeps the badge on even after all bosses have been seen. The result is 0 or 1.
int CountBosses() {
  const auto& portals = app::Session<model::InvasionPortals>();
  return (portals.HasUnseenBosses || portals.HasReward()) && Hero().Level() >= model::InvasionPortals::FirstLevel();
}

int CountTasks() {
  return app::Session<model::DailyQuests>().HasAnyClaimTasks() ||
         app::Session<model::Achievements>().HasAnyClaimTasks();
}

int CountGoods() {
  return app::Session<shop::Shop>().Market.HasNewItems();
}

// The player can also pay for a spin by watching a video.
int CountSpins() {
  const auto& wheel = app::Session<wheel::Wheel>();
  // While the wheel is closed, free spins that are left don't count.
  if (!wheel.IsOpen()) return 0;
  return wheel.FreeSpins() > 0 || app::Session<shop::Advertisements>().RouletteSpin.IsAvailable();
}

int CountFights() {
  const auto& arena = app::Session<arena::Arena>();
  if (!arena.IsOpen()) return 0;
  return arena.Tokens(arena::Token::Fight) > 0 ||
         app::Session<account::Rewards>().HasUnseen(online::RewardPlacement::Arena);
}

// How to count each kind of news; some counts are only 0 or 1. If there is a `state`, entering that state of the game
// marks everything as seen.
struct Source {
  News news;
  int (*count)();
  const char* state = nullptr;
};

constexpr Source sources[] = {
    {News::Hall, [] { return int{App::Service<app::Gates>().IsOpen(app::Gate::IsHallNew)}; }},
    {News::Items, [] { return Hero().Inventory.NewItems.Value(); }, app::states::Inventory},
    {News::Skills, [] { return Hero().Level(); }, app::states::Skills},  // levels bring skill points
    {News::Bosses, CountBosses},
    {News::Tasks, CountTasks},
    {News::Goods, CountGoods},
    {News::Spin, CountSpins},
    {News::Fight, CountFights},
};

// Each value of News needs a row in `sources`, because the result of the search is dereferenced
// without a check.
const Source& SourceOf(News news) {
  return *std::ranges::find(sources, news, &Source::news);
}

}  // namespace

void NewsBadge::Describe(engine::Description<NewsBadge>& d) {
  FIELDS(news, badge);
}

void NewsBadge::OnCreate() {
  // What is there at the start counts as seen: a hero of level 12 begins with 12, and only level
  // 13 shows the badge.
  if (SourceOf(news).state) seen = SourceOf(news).count();
  RefreshOn(Hero().Context().OnChanged);
  RefreshOn(Hero().Inventory.NewItems.OnChange);
  RefreshOn(App::FSM().OnStateChanged);
  RefreshOn(app::Session<arena::Arena>().OnChanged);
  RefreshOn(App::Service<app::Gates>().OnChanged);
}

void NewsBadge::Refresh() {
  const Source& source = SourceOf(news);
  const int currentCount = source.count();
  const bool isOnScreen = source.state && App::FSM().StateName() == source.state;
  // A falling count takes `seen` down with it. If 5 were seen and 2 are left, `seen` becomes 2,
  // and the next item makes 3 and shows the badge; with 5 it would stay hidden.
  seen = isOnScreen ? currentCount : std::min(seen, currentCount);
  const GateLock* lock = Owner().Get<GateLock>();
  // A button without a GateLock counts as unlocked.
  const bool isLocked = lock && !lock->Interactable();
  badge->SetActive(currentCount > seen && !isLocked);
}

}  // namespace ui
