#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/windows/Backdrop.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/InputFieldWindow.h"
#include "game/ui/windows/MessageWindowView.h"
#include "game/ui/windows/TextNotification.h"
#include "game/ui/windows/UIView.h"

void ui::RegisterWindows() {
  engine::Register<CloseButton, CloseOutside, Backdrop, GuiManager, InputFieldWindow, MessageWindowView,
                   TextNotification, UIView>();
}
