/*
 * Registers the component classes that windows and their buttons are built from, including
 * CloseOutside, which GuiManager looks for when the pointer goes down.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/windows/Backdrop.h"
#include "game/ui/windows/EventSender.h"
#include "game/ui/windows/GateLock.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/ui/windows/Toast.h"

void ui::RegisterWindows() {
  engine::Register<CloseButton, CloseOutside, Backdrop, GuiManager, MessageWindow, Toast, EventSender, GateLock>();
}
