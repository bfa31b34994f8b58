/*
 * Decides whether a badge is visible, depending on the kind of news it was set up for. Items and
 * tasks are looked up afresh at each refresh, while skills compare the hero's level with the one
 * remembered here.
 */
#include "game/ui/screens/hall/NewsBadge.h"

#include "engine/scene/Description.h"
#include "engine/ui/Group.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/foundation/StateMachine.h"
#include "game/model/items/BetterGear.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/ui/common/Hero.h"

namespace ui {

using app::App;

static bool IsLookingAt(app::State screen) {
  return App::FSM().CurrentState() == screen;
}

void NewsBadge::Describe(engine::Description<NewsBadge>& d) {
  FIELDS(news, badge);
}

void NewsBadge::OnCreate() {
  // Levels gained before this point don't count as news.
  seenLevel = Hero().Level();
}

void NewsBadge::Refresh() {
  const auto* lock = Owner().Get<engine::Group>();
  // Without a group on the object, the badge counts as unlocked.
  const bool isLocked = lock && !lock->Interactable();
  badge->SetActive(!isLocked && HasNews());
}

bool NewsBadge::HasNews() {
  switch (news) {
    case News::Items:  // On the inventory screen itself, the new items are marked instead.
      return model::BetterGear(Hero().inventory, Hero().equipment).CountNew() > 0 &&
             !IsLookingAt(app::State::Inventory);
    case News::Skills:  // Each level brings a skill point.
      // With 7 as the seen level, reaching level 8 shows the badge. A refresh on the skills screen
      // then stores 8, and the badge goes away.
      if (IsLookingAt(app::State::Skills)) seenLevel = Hero().Level();
      return Hero().Level() > seenLevel;
    case News::Tasks:
      return app::Session<model::DailyQuests>().HasAnyClaimTasks() ||
             app::Session<model::Achievements>().HasAnyClaimTasks();
  }
  return false;
}

}  // namespace ui
