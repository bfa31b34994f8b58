#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/framework/ExitScreen.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/MessageWindowView.h"
#include "game/ui/framework/UIView.h"

void ui::RegisterFramework() {
  engine::Register<ExitScreen, GuiManager, MessageWindowView, UIView>();
}
