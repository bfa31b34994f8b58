#include "game/ui/screens/menu/HallPlace.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"

namespace ui {

void HallPlace::Describe(engine::Description<HallPlace>& d) {
  d.Field("state", &HallPlace::state);
  d.Field("level", &HallPlace::level);
  d.Field("line", &HallPlace::line);
}

void HallPlace::OnCreate() {
  Follow(app::App::Data().Hero().OnLevelChanged);
}

void HallPlace::Refresh() {
  const std::string obstacle = Obstacle(), told = obstacle.empty() ? WhatWaits() : obstacle;
  line->SetText(told);
  line->Owner().SetActive(!told.empty());
  Owner().Need<engine::Button>().SetInteractable(obstacle.empty());
}

std::string HallPlace::Obstacle() const {
  if (!app::App::FSM().Has(state)) return engine::Translate("uilabel_menuview_closed");
  if (app::App::Data().Hero().Level() >= level) return {};
  return fmt::format(fmt::runtime(engine::Translate("uilabel_menuview_fromlevelformat")), level);
}

std::string HallPlace::WhatWaits() const {
  const auto& services = app::App::Game().Services;
  if (state == "TowerState")
    return engine::Translate("uilabel_menuview_floorformat",
                             std::max(services.Get<model::Tower>().MaxUnlockedFloorIndex() + 1, 1));
  if (state == "MazeState")
    return engine::Translate("uilabel_mazeview_tokencounter", services.Get<model::Maze>().MazeTokens());
  if (state != "InvasionPortalsState") return {};
  const auto isWaiting = [](const model::InvasionPortalsBossInfo& boss) {
    using enum model::InvasionPortals::BossStatus;
    return boss.Status == Locked || boss.Status == Available;
  };
  const auto waiting = std::ranges::count_if(services.Get<model::InvasionPortals>().Bosses(), isWaiting);
  return waiting ? engine::Translate("uilabel_menuview_bossesformat", static_cast<int>(waiting)) : std::string();
}

}  // namespace ui
