/*
 * Fills the window for a lost fight and wires up the ways out of it. Texts and buttons come from
 * the `Defeat` given to `Show`, so that call has to precede the refresh that displays it. The
 * refresh also keeps the skill that the advice names, for the shortcut to the skills.
 */
#include "game/ui/screens/results/DefeatWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/foundation/StateMachine.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/screens/results/Advice.h"
#include "game/ui/screens/skills/SkillsScreen.h"
#include "game/ui/windows/EventSender.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

void DefeatWindow::Describe(engine::Description<DefeatWindow>& d) {
  d.Inherit<ResultWindow>();
  FIELDS(line, advice, resurrect, shortcuts);
}

// The shortcuts lead to where the hero can get stronger. They give up the fight.
void DefeatWindow::OnCreate() {
  for (const EventSender* shortcut : shortcuts->AllInSubtree<EventSender>()) {
    // The event is captured by value, so each button keeps its own after the loop has ended.
    const auto leave = [this, event = shortcut->EventToSend()] { LeaveFor(event); };
    Listen(shortcut->Owner().Need<engine::Button>().onPressed, [leave] { GiveUpFight(leave); });
  }
}

// The skills open with the one that the advice is about.
void DefeatWindow::LeaveFor(app::Event event) {
  GuiManager& gui = Gui();
  // Stays empty for the other shortcuts, so these don't open any details.
  const std::string skill = event == app::Event::ShowSkills ? recommendedSkill : "";
  app::App::FSM().Event(event);  // closes this window
  if (!skill.empty()) gui.GetWindow<SkillsScreen>().ShowDetails(skill);
}

void DefeatWindow::Refresh() {
  line->SetText(FormatText(IsTimeUp() ? defeat.timeUpLine : defeat.line));
  ShowButtons(defeat.back, defeat.next);

  resurrect->Owner().SetActive(CanGetUpAgain());
  resurrect->Show(app::Session<shop::Advertisements>().resurrection, Translate("ads_resurection_battle_ad"),
                  {.onWatched = [] { app::App::FSM().Event(app::Event::Resurrect); }});
  // Both parts are replaced at each refresh, so a skill from an earlier defeat can't outlast its
  // advice.
  const auto [text, skill] = AdviceAfterDefeat();
  advice->SetText(text);
  recommendedSkill = skill;
}

}  // namespace ui
