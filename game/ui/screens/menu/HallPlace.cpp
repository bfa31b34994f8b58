#include "game/ui/screens/menu/HallPlace.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/framework/Hero.h"

namespace ui {

void HallPlace::Describe(engine::Description<HallPlace>& d) {
  d.Field("state", &HallPlace::state);
  d.Field("level", &HallPlace::level);
  d.Field("line", &HallPlace::line);
}

void HallPlace::OnCreate() {
  Follow(Hero().OnLevelChanged);
}

void HallPlace::Refresh() {
  const std::string obstacle = Obstacle();
  line->SetText(obstacle);
  line->Owner().SetActive(!obstacle.empty());
  Owner().Need<engine::Button>().SetInteractable(obstacle.empty());
}

std::string HallPlace::Obstacle() const {
  if (!app::App::FSM().Has(state)) return engine::Translate("uilabel_menuview_closed");
  if (Hero().Level() >= level) return {};
  return engine::Translate("uilabel_menuview_fromlevelformat", level);
}

}  // namespace ui
