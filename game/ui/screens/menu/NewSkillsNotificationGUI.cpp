/*
 * Shows a badge from the moment the hero's level changes until the game enters the skills state.
 */
#include "game/ui/screens/menu/NewSkillsNotificationGUI.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/framework/Hero.h"

namespace ui {

void NewSkillsNotificationGUI::Describe(engine::Description<NewSkillsNotificationGUI>& d) {
  d.Field("badge", &NewSkillsNotificationGUI::badge);
}

void NewSkillsNotificationGUI::OnCreate() {
  Follow(app::App::FSM().OnStateChanged);
  Listen(Hero().OnLevelChanged, [this] {
    isNews = true;
    MarkOld();
  });
}

void NewSkillsNotificationGUI::Refresh() {
  // Comes before SetActive, so that the badge goes out in the same refresh. Leaving the screen
  // doesn't bring it back.
  if (app::App::FSM().StateName() == "SkillsState") isNews = false;
  badge->SetActive(isNews);
}

}  // namespace ui
