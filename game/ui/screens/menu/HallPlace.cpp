/*
 * Tells the player what waits behind a button of the hall, or from which level on he may go there.
 * The name in `state` selects both the level and the text, and Refresh applies them to the line
 * and the button.
 */
#include "game/ui/screens/menu/HallPlace.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/app/Session.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Names.h"

namespace ui {

namespace {

// A state without an entry gets 0, so it has no level to wait for.
int FirstLevel(std::string_view state) {
  if (state == "InvasionPortalsState") return model::InvasionPortals::INVASIONPORTALS_UNLOCK_LEVEL;
  if (state == "MazeState") return 25;
  if (state == "TowerState") return 30;
  return 0;
}

}  // namespace

void HallPlace::Describe(engine::Description<HallPlace>& d) {
  d.Field("state", &HallPlace::state);
  d.Field("line", &HallPlace::line);
}

void HallPlace::OnCreate() {
  Follow(Hero().OnLevelChanged);
}

bool HallPlace::IsReached(std::string_view state) {
  return Hero().Level() >= FirstLevel(state);
}

std::string HallPlace::FromLevel(std::string_view state) {
  return engine::Translate("uilabel_menuview_fromlevelformat", FirstLevel(state));
}

void HallPlace::Refresh() {
  const bool isReached = IsReached(state);
  const std::string told = isReached ? WhatWaits() : FromLevel(state);
  line->SetText(told);
  // Hides the whole object of the line when there is nothing to tell, as for a state that
  // WhatWaits doesn't know.
  line->Owner().SetActive(!told.empty());
  Owner().Need<engine::Button>().SetInteractable(isReached);
}

std::string HallPlace::WhatWaits() const {
  // An index of 4 gives floor 5. An index of -1 would give 0, so the result is raised to 1.
  if (state == "TowerState") return FloorText(std::max(app::Session<model::Tower>().MaxUnlockedFloorIndex() + 1, 1));
  if (state == "MazeState")
    return engine::Translate("uilabel_mazeview_tokencounter", app::Session<model::Maze>().MazeTokens());
  if (state != "InvasionPortalsState") return {};
  const auto isWaiting = [](const model::InvasionPortalsBossInfo& boss) {
    using enum model::InvasionPortals::BossStatus;
    return boss.Status == Locked || boss.Status == Available;
  };
  // Locked bosses count as well as available ones. If none is left, the text is empty and Refresh
  // hides the line.
  const auto waiting = std::ranges::count_if(app::Session<model::InvasionPortals>().Bosses(), isWaiting);
  return waiting ? engine::Translate("uilabel_menuview_bossesformat", static_cast<int>(waiting)) : std::string();
}

}  // namespace ui
