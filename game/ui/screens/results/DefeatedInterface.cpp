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
  const bool isTimeUp = app::App::Game().Fight.TimeLeft() == 0.0f;
  line->SetText(FormatText(isTimeUp ? outcome.timeUpLine : outcome.line));
  const bool canResurrect = outcome.canResume && !app::App::Game().Level()->PlayerWasResurrectedDuringBossFight &&
                            Videos().Resurrection.IsAvailable();
  resurrect->Owner().SetActive(canResurrect);
  resume->Owner().SetActive(outcome.canResume);
  retry->Owner().SetActive(outcome.canRetry);
  back->Owner().SetActive(!outcome.canResume);
  back->SetFlexible({outcome.canRetry ? 0.0f : 1.0f, 0});  // a single button fills the row
  ShowBackButton(back->Owner(), !outcome.canRetry);
}

}  // namespace ui
