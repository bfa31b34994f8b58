#include "game/ui/screens/results/DefeatedInterface.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/foundation/StateMachine.h"
#include "game/shop/Advertisements.h"
#include "game/world/level/Level.h"

namespace ui {

static shop::Advertisements& Videos() {
  return app::Session<shop::Advertisements>();
}

void DefeatedInterface::Describe(engine::Description<DefeatedInterface>& d) {
  FIELDS(line, resurrect, back, retry, resume);
  OPERATIONS(Resurrect);
}

void DefeatedInterface::Resurrect() {
  Videos().Resurrection.Show([] { app::App::FSM().Event(app::events::DefeatResurrect); });
}

void DefeatedInterface::Refresh() {
  const bool isLate = app::App::Game().Fight.TimeLeft() == 0.0f;
  line->SetText(Told(isLate ? told.late : told.line));
  const bool canRise = told.canResume && !app::App::Game().Level()->PlayerWasResurrectedDuringBossFight &&
                       Videos().Resurrection.IsAvailable();
  resurrect->Owner().SetActive(canRise);
  resume->Owner().SetActive(told.canResume);
  retry->Owner().SetActive(told.canRetry);
  back->Owner().SetActive(!told.canResume);
  back->SetFlexible({told.canRetry ? 0.0f : 1.0f, 0});
  ShowWayBack(back->Owner(), !told.canRetry);
}

}  // namespace ui
