/*
 * Sets up the text and buttons for a lost fight. The `next` of the defeat decides whether a retry,
 * a resume or only the way back is offered, and resurrection can only appear together with resume.
 * It runs through a video, whose callback sends the event that gets the hero up.
 */
#include "game/ui/screens/results/DefeatedInterface.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/level/Level.h"
#include "game/shop/Advertisements.h"
#include "game/ui/controls/Styles.h"

namespace ui {

static shop::Advertisements& Videos() {
  return app::Session<shop::Advertisements>();
}

void DefeatedInterface::Describe(engine::Description<DefeatedInterface>& d) {
  FIELDS(line, resurrect, back, retry, resume, scrolls);
  OPERATIONS(Resurrect);
}

void DefeatedInterface::Resurrect() {
  Videos().Resurrection.Show([] { app::App::FSM().Event(app::Event::DefeatResurrect); });
}

void DefeatedInterface::Refresh() {
  // The comparison is exact: any time left, however short, gives the ordinary line.
  const bool isTimeUp = app::App::Game().Fight.TimeLeft() == 0.0f;
  line->SetText(FormatText(isTimeUp ? defeat.timeUpLine : defeat.line));

  const bool canRetry = defeat.next == AfterDefeat::Retry;
  const bool canResume = defeat.next == AfterDefeat::Resume;
  retry->Owner().SetActive(canRetry);
  resume->Owner().SetActive(canResume);
  back->Owner().SetActive(!canResume);
  // Without a retry, the back button is alone: it fills the row and is the main button.
  back->SetFlexible({canRetry ? 0.0f : 1.0f, 0});
  SetMain(back->Owner(), !canRetry);

  const bool wasResurrected = app::Session<level::Level>().PlayerWasResurrectedDuringBossFight;
  // If the run can go on and a video is available, resurrect appears and resume isn't the main
  // button. After a resurrection in this fight, resurrect is hidden and resume becomes the main
  // one.
  const bool canResurrect = canResume && !wasResurrected && Videos().Resurrection.IsAvailable();
  resurrect->Owner().SetActive(canResurrect);
  SetMain(resume->Owner(), !canResurrect);

  // Only heroes who get up again keep their scrolls. Even a visit to the equipment costs them.
  scrolls->Owner().SetActive(canResume && app::Session<creatures::Player>().BossPortal().NewRunCostsScrolls());
  // While a resurrection is on offer, the scrolls are only at risk; without one, they are lost.
  scrolls->SetText(
      engine::Translate(canResurrect ? "uilabel_defeatview_scrollsatrisk" : "uilabel_defeatview_scrollslost"));
}

}  // namespace ui
