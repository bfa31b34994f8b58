#include "game/model/account/ActionCounter.h"

#include "game/model/account/Account.h"
#include "game/model/tasks/Task.h"
#include "game/online/Analytics.h"

namespace model {

ActionCounter::ActionCounter(int& savedCount, const online::Analytics& analytics) : savedCount(savedCount) {
  // Everything that the player gains or spends is reported to analytics, so it can be counted there.
  const auto onResource = [this](std::string_view, int, const online::Reason& reason, const online::Details&) {
    const bool isAutomatic = reason.name == "daily_gain";  // tokens arrive every day, even if nobody plays
    if (!isAutomatic) Count();
  };
  connections.push_back(analytics.onResource.Connect(onResource));
}

void ActionCounter::AddHero(Hero& hero) {
  connections.push_back(hero.equipment.onChanged.Connect([this] { Count(); }));
  connections.push_back(hero.onSkillsChanged.Connect([this] { Count(); }));
  connections.push_back(hero.onDeed.Connect([this](Deed deed, int) {
    if (deed == Deed::WatchVideo) Count();  // some only bring new goods, which don't count themselves
  }));
}

void ActionCounter::Count() {
  if (pauses == 0) ++savedCount;
}

UncountedActions::UncountedActions(Account& account) : counter(account.Actions()) {
  ++counter.pauses;
}

UncountedActions::~UncountedActions() {
  --counter.pauses;
}

}  // namespace model
