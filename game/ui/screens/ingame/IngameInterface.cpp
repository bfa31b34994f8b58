#include "game/ui/screens/ingame/IngameInterface.h"

#include "engine/scene/Object.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/Player.h"
#include "game/ui/screens/ingame/DamagePopupCanvas.h"

namespace ui {

DamagePopupCanvas& IngameInterface::DamagePopups() const {
  return *Owner().GetBelow<DamagePopupCanvas>();
}

void IngameInterface::Activate() {
  Owner().SetActive(true);
  Refresh();
}

void IngameInterface::Deactivate() {
  Owner().SetActive(false);
}

void IngameInterface::Refresh() {
  const creatures::Player* hero = app::App::Game().Player();
  View<BossConditionView>().Refresh(hero && hero->IsInBossRoom());
  View<PortalCurrencyView>().Refresh(hero && hero->DoShowPortalButton());
}

void IngameInterface::SetInteractable(bool value) {
  View<ActiveSkillsPanel>().SetInteractable(value);
}

}  // namespace ui
