#include "game/ui/screens/results/DefeatedInterface.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/foundation/StateMachine.h"
#include "game/shop/Advertisements.h"
#include "game/world/level/Level.h"

namespace ui {

static shop::Advertisements& Videos() {
  return app::Session<shop::Advertisements>();
}

void DefeatedInterface::Describe(engine::Description<DefeatedInterface>& d) {
  FIELDS(line, resurrect, select, retry, resume);
  OPERATIONS(Resurrect);
}

void DefeatedInterface::Resurrect() {
  Videos().Resurrection.Show([] { app::App::FSM().Event(app::events::DefeatResurrect); });
}

static const char* TermOf(config::Mode mode) {
  if (mode == config::Mode::Tower) return "uilabel_defeatview_towerdefeateddescription";
  if (mode != config::Mode::Arena) return "uilabel_defeatview_defeateddescription";
  return app::App::Game().Fight.TimeLeft() == 0.0f ? "arena_timeover" : "arena_defeat";
}

void DefeatedInterface::Refresh() {
  using config::Mode;
  const Mode mode = app::App::Game().Location()->Mode;
  const bool canRetry = mode == Mode::Tower || mode == Mode::Maze, canResume = mode == Mode::Road;
  line->SetText(Told(TermOf(mode)));
  const bool canRise = canResume && !app::App::Game().Level()->PlayerWasResurrectedDuringBossFight &&
                       Videos().Resurrection.IsAvailable();
  resurrect->Owner().SetActive(canRise);
  resume->Owner().SetActive(canResume);
  retry->Owner().SetActive(canRetry);
  select->Owner().SetActive(!canResume);
  select->SetFlexible({canRetry ? 0.0f : 1.0f, 0});
  ShowWayBack(select->Owner(), !canRetry);
}

}  // namespace ui
