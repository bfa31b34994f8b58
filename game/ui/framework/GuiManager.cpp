#include "game/ui/framework/GuiManager.h"

#include "engine/scene/Object.h"
#include "game/ui/screens/ingame/IngameInterface.h"

namespace ui {

void GuiManager::Init() {
  ingame = Owner().GetBelow<IngameInterface>();
}

IngameInterface& GuiManager::Ingame() const {
  return *ingame;
}

void GuiManager::ShowIngame() {
  ingame->SetInteractable(true);
  ingame->Activate();
}

void GuiManager::HideIngame() {
  ingame->Deactivate();
}

}  // namespace ui
