#include "game/ui/screens/hall/NewsBadge.h"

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
#include "game/shop/Shop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/windows/GateLock.h"
#include "game/wheel/Wheel.h"

namespace ui {

using app::App;

namespace {

bool IsLookingAt(app::State screen) {
  return App::FSM().CurrentState() == screen;
}

// On the inventory screen itself, the new items are marked instead.
bool HasItems() {
  return Hero().Inventory.NewItems > 0 && !IsLookingAt(app::State::Inventory);
}

bool HasBosses() {
  const auto& portals = app::Session<model::InvasionPortals>();
  return portals.HasUnseenBosses() || portals.HasUnclaimedReward();
}

bool HasTasks() {
  return app::Session<model::DailyQuests>().HasAnyClaimTasks() ||
         app::Session<model::Achievements>().HasAnyClaimTasks();
}

bool HasSpins() {
  return app::Session<wheel::Wheel>().NextPayment() != wheel::PaymentMethod::Crystals;
}

bool HasFights() {
  return app::Session<arena::Arena>().Tokens(arena::Token::Fight) > 0 ||
         app::Session<account::Rewards>().HasUnseen(online::RewardPlacement::Arena);
}

struct NewsRow {
  News news;
  bool (*isThere)();
};
constexpr NewsRow newsRows[] = {
    {News::Hall, [] { return App::Service<app::Gates>().Applies(app::LessonRule::HallAttractsAttention); }},
    {News::Items, HasItems},
    {News::Bosses, HasBosses},
    {News::Tasks, HasTasks},
    {News::Goods, [] { return app::Session<shop::Shop>().Market.HasNewItems(); }},
    {News::Spin, HasSpins},
    {News::Fight, HasFights},
};

}  // namespace

void NewsBadge::Describe(engine::Description<NewsBadge>& d) {
  FIELDS(news, badge);
}

void NewsBadge::OnCreate() {
  seenLevel = Hero().Level();
  RefreshOn(Hero().Context().OnChanged);
  RefreshOn(Hero().Inventory.NewItems.OnChange);
  RefreshOn(App::FSM().OnStateChanged);
  RefreshOn(app::Session<arena::Arena>().OnChanged);
  RefreshOn(App::Service<app::Gates>().OnChanged);
}

void NewsBadge::Refresh() {
  const GateLock* lock = Owner().Get<GateLock>();
  const bool isLocked = lock && !lock->Interactable();
  badge->SetActive(!isLocked && HasNews());
}

bool NewsBadge::HasNews() {
  return news == News::Skills ? HasSkillPoint() : std::ranges::find(newsRows, news, &NewsRow::news)->isThere();
}

// Each level brings one.
bool NewsBadge::HasSkillPoint() {
  if (IsLookingAt(app::State::Skills)) seenLevel = Hero().Level();
  return Hero().Level() > seenLevel;
}

}  // namespace ui
