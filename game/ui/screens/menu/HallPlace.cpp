#include "game/ui/screens/menu/HallPlace.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/ui/framework/Hero.h"
#include "game/ui/framework/Session.h"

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
  const std::string obstacle = Obstacle(), told = obstacle.empty() ? WhatWaits() : obstacle;
  line->SetText(told);
  line->Owner().SetActive(!told.empty());
  Owner().Need<engine::Button>().SetInteractable(obstacle.empty());
}

std::string HallPlace::Obstacle() const {
  if (!app::App::FSM().Has(state)) return engine::Translate("uilabel_menuview_closed");
  if (Hero().Level() >= level) return {};
  return engine::Translate("uilabel_menuview_fromlevelformat", level);
}

std::string HallPlace::WhatWaits() const {
  if (state == "TowerState")
    return engine::Translate("uilabel_menuview_floorformat",
                             std::max(Session<model::Tower>().MaxUnlockedFloorIndex() + 1, 1));
  if (state == "MazeState")
    return engine::Translate("uilabel_mazeview_tokencounter", Session<model::Maze>().MazeTokens());
  if (state != "InvasionPortalsState") return {};
  const auto isWaiting = [](const model::InvasionPortalsBossInfo& boss) {
    using enum model::InvasionPortals::BossStatus;
    return boss.Status == Locked || boss.Status == Available;
  };
  const auto waiting = std::ranges::count_if(Session<model::InvasionPortals>().Bosses(), isWaiting);
  return waiting ? engine::Translate("uilabel_menuview_bossesformat", static_cast<int>(waiting)) : std::string();
}

}  // namespace ui
