#include "game/ui/screens/results/DefeatedInterface.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"

namespace ui {

void DefeatedInterface::Describe(engine::Description<DefeatedInterface>& d) {
  d.Field("line", &DefeatedInterface::line);
  d.Field("equipment", &DefeatedInterface::equipment);
  d.Field("skills", &DefeatedInterface::skills);
  d.Field("craft", &DefeatedInterface::craft);
  d.Field("select", &DefeatedInterface::select);
  d.Field("retry", &DefeatedInterface::retry);
  d.Field("resume", &DefeatedInterface::resume);
}

void DefeatedInterface::Refresh() {
  const AfterBattleModes mode = Mode();
  const bool isTower = mode == AfterBattleModes::Tower, canRetry = isTower || mode == AfterBattleModes::Maze;
  const bool canResume = mode == AfterBattleModes::Boss;
  line->SetText(
      Told(isTower ? "uilabel_defeatview_towerdefeateddescription" : "uilabel_defeatview_defeateddescription"));
  const foundation::StateMachine& flow = app::App::FSM();
  equipment->SetInteractable(flow.Has("EquipmentState"));
  skills->SetInteractable(flow.Has("SkillsState"));
  craft->SetInteractable(flow.Has("CraftState"));
  resume->Owner().SetActive(canResume);
  retry->Owner().SetActive(canRetry);
  select->Owner().SetActive(!canResume);
  select->SetFlexible({canRetry ? 0.0f : 1.0f, 0});
}

}  // namespace ui
