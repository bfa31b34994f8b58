#include "game/ui/screens/results/DefeatWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/PointerInput.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/StateMachine.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/results/Advice.h"
#include "game/ui/screens/skills/SkillsScreen.h"
#include "game/ui/windows/EventSender.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

static shop::Advertisements& Videos() {
  return app::Session<shop::Advertisements>();
}

void DefeatWindow::Describe(engine::Description<DefeatWindow>& d) {
  FIELDS(line, advice, resurrect, back, retry, resume, scrolls, shortcuts);
  FUNCTIONS(Resurrect, Retry);
}

// The shortcuts lead to where the hero can get stronger. They leave the fight, which may cost scrolls.
void DefeatWindow::OnCreate() {
  for (const EventSender* shortcut : shortcuts->AllInSubtree<EventSender>()) {
    const auto leave = [this, event = shortcut->EventToSend()] { LeaveFor(event); };
    Listen(shortcut->Owner().Need<engine::Button>().OnClick, [leave] {
      ConfirmEndOfRun("uilabel_defeatview_giveup_question", "uilabel_defeatview_button_giveup", leave);
    });
  }
}

void DefeatWindow::Leave() {
  if (back->Owner().ActiveSelf())
    engine::Click(back->Owner());
  else
    ResultWindow::Leave();
}

void DefeatWindow::Resurrect() {
  Videos().Resurrection.Show([] { app::App::FSM().Event(app::Event::DefeatResurrect); });
}

// The skills open with the one that the advice is about.
void DefeatWindow::LeaveFor(app::Event event) {
  GuiManager& gui = Gui();
  const std::string skill = event == app::Event::ShowSkills ? recommendedSkill : "";
  app::App::FSM().Event(event);  // closes this window
  if (!skill.empty()) gui.GetWindow<SkillsScreen>().ShowDetails(skill);
}

void DefeatWindow::Refresh() {
  line->SetText(FormatText(IsTimeUp() ? defeat.timeUpLine : defeat.line));

  const bool canRetry = defeat.next == AfterDefeat::Retry;
  const bool canResume = defeat.next == AfterDefeat::Resume;
  retry->Owner().SetActive(canRetry);
  resume->Owner().SetActive(canResume);
  back->Owner().SetActive(!canResume);
  // Without a retry, the back button is alone: it fills the row and is the main button.
  back->SetFlexible({canRetry ? 0.0f : 1.0f, 0});
  SetMain(back->Owner(), !canRetry);

  const bool canResurrect = CanGetUpAgain();
  resurrect->Owner().SetActive(canResurrect);
  SetMain(resume->Owner(), !canResurrect);
  const auto [text, skill] = AdviceAfterDefeat(canResurrect);
  advice->SetText(text);
  recommendedSkill = skill;

  // Only heroes who get up again keep their scrolls. Even a visit to the equipment costs them.
  const bool costsScrolls = canResume && app::Session<creatures::HeroBody>().BossPortal().NewRunCostsScrolls();
  scrolls->Owner().SetActive(costsScrolls);
  scrolls->SetText(Translate(canResurrect ? "uilabel_defeatview_scrollsatrisk" : "uilabel_defeatview_scrollslost"));
}

}  // namespace ui
