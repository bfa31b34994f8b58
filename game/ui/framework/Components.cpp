#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/MessageWindowView.h"

void ui::RegisterFramework() {
  engine::Register<GuiManager, MessageWindowView>();
}
