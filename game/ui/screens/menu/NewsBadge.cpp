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
#include "game/ui/controls/Lock.h"
#include "game/ui/things/Hero.h"
#include "game/wheel/Wheel.h"

namespace ui {

using app::App;

namespace {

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
int CountTurns() {
  const auto& wheel = app::Session<wheel::Wheel>();
  if (!wheel.IsOpen()) return 0;
  return wheel.FreeTurns() > 0 || app::Session<shop::Advertisements>().RouletteSpin.IsAvailable();
}

int CountFights() {
  const auto& arena = app::Session<arena::Arena>();
  if (!arena.IsOpen()) return 0;
  return arena.Tokens(arena::Token::Fight) > 0 ||
         app::Session<account::Rewards>().HasGiven(online::RewardPlacement::Arena);
}

// How to count each kind of news. If there is a `state`, entering that state of the game marks everything as seen.
struct Source {
  News news;
  int (*count)();
  const char* state = nullptr;
};

constexpr Source sources[] = {
    {News::Hall, [] { return int{App::Service<app::Gates>().IsOpen(app::Gate::IsHallNew)}; }},
    {News::Items, [] { return Hero().Inventory.NewItems.Value(); }, app::states::Inventory},
    {News::Skills, [] { return Hero().Level(); }, app::states::Skills},
    {News::Bosses, CountBosses},
    {News::Tasks, CountTasks},
    {News::Goods, CountGoods},
    {News::Turn, CountTurns},
    {News::Fight, CountFights},
};

const Source& SourceOf(News news) {
  return *std::ranges::find(sources, news, &Source::news);
}

}  // namespace

void NewsBadge::Describe(engine::Description<NewsBadge>& d) {
  FIELDS(news, badge);
}

void NewsBadge::OnCreate() {
  if (SourceOf(news).state) seen = SourceOf(news).count();
  Follow(Hero().Context().OnChanged);
  Follow(Hero().Inventory.NewItems.OnChange);
  Follow(App::FSM().OnStateChanged);
  Follow(app::Session<arena::Arena>().OnChanged);
  Follow(App::Service<app::Gates>().OnChanged);
}

void NewsBadge::Refresh() {
  const Source& source = SourceOf(news);
  const int now = source.count();
  const bool isThere = source.state && App::FSM().StateName() == source.state;
  seen = isThere ? now : std::min(seen, now);
  const Lock* lock = Owner().Get<Lock>();
  const bool isShut = lock && !lock->Interactable();
  badge->SetActive(now > seen && !isShut);
}

}  // namespace ui
