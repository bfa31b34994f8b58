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
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "game/ui/common/Hero.h"
#include "game/ui/controls/GateLock.h"
#include "game/wheel/Wheel.h"

namespace ui {

using app::App;

namespace {

bool HasBosses() {
  const auto& portals = app::Session<model::InvasionPortals>();
  const bool isOpen = Hero().Level() >= model::InvasionPortals::FirstLevel();
  return isOpen && (portals.HasUnseenBosses() || portals.HasUnclaimedReward());
}

bool HasTasks() {
  return app::Session<model::DailyQuests>().HasAnyClaimTasks() ||
         app::Session<model::Achievements>().HasAnyClaimTasks();
}

// The player can pay for a spin by watching a video, too.
bool HasSpins() {
  auto& wheel = app::Session<wheel::Wheel>();
  return wheel.IsOpen() && (wheel.FreeSpins() > 0 || app::Session<shop::Advertisements>().RouletteSpin.IsAvailable());
}

bool HasFights() {
  const auto& arena = app::Session<arena::Arena>();
  return arena.IsOpen() && (arena.Tokens(arena::Token::Fight) > 0 ||
                            app::Session<account::Rewards>().HasUnseen(online::RewardPlacement::Arena));
}

struct LastingNews {
  News news;
  bool (*isThere)();
};
constexpr LastingNews lastingNews[] = {
    {News::Hall, [] { return App::Service<app::Gates>().Applies(app::LessonRule::HallAttractsAttention); }},
    {News::Bosses, HasBosses},
    {News::Tasks, HasTasks},
    {News::Goods, [] { return app::Session<shop::Shop>().Market.HasNewItems(); }},
    {News::Spin, HasSpins},
    {News::Fight, HasFights},
};

struct CountedNews {
  News news;
  int (*count)();
  app::State screen;  // where the player looks at them
};
constexpr CountedNews countedNews[] = {
    {News::Items, [] { return Hero().Inventory.NewItems.Value(); }, app::State::Inventory},
    {News::Skills, [] { return Hero().Level(); }, app::State::Skills},  // each level brings a skill point
};

// Null if this news isn't counted.
const CountedNews* FindCounted(News news) {
  const auto* found = std::ranges::find(countedNews, news, &CountedNews::news);
  return found == std::end(countedNews) ? nullptr : found;
}

}  // namespace

void NewsBadge::Describe(engine::Description<NewsBadge>& d) {
  FIELDS(news, badge);
}

void NewsBadge::OnCreate() {
  if (const CountedNews* counted = FindCounted(news)) {
    seen = counted->count();
    // If there are fewer new items now, the next one is news again. This can't wait for `Refresh`, because the player
    // may find the next one in the dungeon, where this badge is hidden. Levels, the other counted news, never fall.
    Listen(Hero().Inventory.NewItems.OnChange, [this, counted] { seen = std::min(seen, counted->count()); });
  }
  RefreshOn(Hero().Context().OnChanged);
  RefreshOn(Hero().Inventory.NewItems.OnChange);
  RefreshOn(App::FSM().OnStateChanged);
  RefreshOn(app::Session<arena::Arena>().OnChanged);
  RefreshOn(App::Service<app::Gates>().OnChanged);
}

void NewsBadge::Refresh() {
  const GateLock* lock = Owner().Get<GateLock>();
  const bool isLocked = lock && !lock->Interactable();
  badge->SetActive(HasNews() && !isLocked);
}

bool NewsBadge::HasNews() {
  const CountedNews* counted = FindCounted(news);
  if (!counted) return std::ranges::find(lastingNews, news, &LastingNews::news)->isThere();

  const int count = counted->count();
  const bool isInLesson =
      App::Service<app::Gates>().Applies(app::LessonRule::ScreenIsDark);  // the player can't look around
  const bool isLooking = App::FSM().CurrentState() == counted->screen && !isInLesson;
  if (isLooking) seen = count;
  return count > seen;
}

}  // namespace ui
