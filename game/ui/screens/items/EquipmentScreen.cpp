/*
 * Shows what the hero wears and opens the details of a pressed slot. Choose remembers the slot,
 * and Refresh keeps it marked until this screen is on top again.
 */
#include "game/ui/screens/items/EquipmentScreen.h"

#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "game/model/items/BetterGear.h"
#include "game/ui/common/Hero.h"
#include "game/ui/screens/items/HeroStatsWindow.h"
#include "game/ui/screens/items/SlotInfoWindow.h"
#include "game/ui/screens/items/SlotView.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using config::GearTypeEnum;

void EquipmentScreen::Describe(engine::Description<EquipmentScreen>& d) {
  FIELDS(slots);
  FUNCTIONS(ShowHeroStats);
}

void EquipmentScreen::OnCreate() {
  // The children of slots must be named after the members of GearTypeEnum; Refresh finds them by
  // the same names.
  for (auto [name, type] : engine::Members<GearTypeEnum>())
    Listen(slots->Child(name).Need<engine::Button>().onPressed, [this, type = type] { Choose(type); });
}

void EquipmentScreen::Refresh() {
  if (Gui().Top() == this) chosen.reset();
  const model::Hero& hero = Hero();
  // Built once per refresh and asked for each slot in turn.
  const model::BetterGear better(hero.inventory, hero.equipment);
  for (const auto& [type, slot] : hero.equipment.Cells()) {
    auto& view = slots->Child(engine::NameOf(type)).Need<SlotView>();
    view.Show(slot, hero.playerClass, better.Has(type));
    // An empty choice equals no type, so after the reset above no slot is marked.
    view.SetChosen(type == chosen);
  }
}

void EquipmentScreen::Choose(GearTypeEnum slot) {
  chosen = slot;
  Gui().ShowPopup<SlotInfoWindow>(slot);
}

void EquipmentScreen::ShowHeroStats() {
  Gui().ShowPopup<HeroStatsWindow>();
}

}  // namespace ui
