#include "game/ui/screens/menu/PlayerInterface.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"

namespace ui {

void PlayerInterface::Describe(engine::Description<PlayerInterface>& d) {
  d.Field("gap", &PlayerInterface::gap);
  d.Field("hall", &PlayerInterface::hall);
  d.Field("equipment", &PlayerInterface::equipment);
  d.Field("inventory", &PlayerInterface::inventory);
  d.Field("skills", &PlayerInterface::skills);
}

void PlayerInterface::OnCreate() {
  Follow(app::App::FSM().OnStateChanged);
}

void PlayerInterface::Refresh() {
  const foundation::StateMachine& flow = app::App::FSM();
  const std::pair<engine::Object*, const char*> screens[] = {{equipment.Get(), "EquipmentState"},
                                                             {inventory.Get(), "InventoryState"},
                                                             {skills.Get(), "SkillsState"}};
  const auto show = [](engine::Object& button, bool isOpen, bool isThere) {
    button.Need<engine::Panel>().SetStyle(isOpen ? engine::PanelStyle::Chosen : engine::PanelStyle::Tool);
    button.Need<engine::Button>().SetInteractable(isThere);
  };
  bool isHall = true;
  for (const auto& [button, state] : screens) {
    const bool isOpen = flow.StateName() == state;
    isHall = isHall && !isOpen;
    show(*button, isOpen, flow.Has(state));
  }
  show(*hall, isHall, true);
  gap->SetActive(flow.StateName() == "MenuState");
}

}  // namespace ui
