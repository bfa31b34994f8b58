/*
 * Keeps a button's disabled reason in step with its gate. The reason is worked out afresh whenever
 * the gates, the hero's level or the language change, and is empty once the gate is open.
 */
#include "game/ui/controls/GateLock.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/model/account/SavedGame.h"

namespace ui {

void GateLock::Describe(engine::Description<GateLock>& d) {
  FIELDS(gate);
}

void GateLock::OnCreate() {
  const auto update = [this] { SetDisabledReason(WhyNot()); };
  Listen(app::App::Service<app::Gates>().OnChanged, update);
  Listen(app::App::SavedGame().Hero().OnLevelChanged, update);
  Listen(engine::OnLanguageChanged(), update);
  // The events only report later changes, so the first state is set here.
  update();
}

std::string GateLock::WhyNot() const {
  const auto& gates = app::App::Service<app::Gates>();
  if (gates.IsOpen(gate)) return "";
  const int levelOfLesson = gates.LevelOf(gate);
  // If the lesson is at level 5, a hero at level 3 is told that level. At level 5 with the gate
  // still closed, the general refusal is used.
  const bool isLevelTooLow = app::App::SavedGame().Hero().Level() < levelOfLesson;
  return isLevelTooLow ? engine::Translate("uilabel_menuview_fromlevelformat", levelOfLesson) : "refusal_later";
}

}  // namespace ui
