/*
 * Registers the wheel's face and its screen as components with the engine.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/wheel/WheelFace.h"
#include "game/ui/screens/wheel/WheelScreen.h"

void ui::RegisterWheel() {
  engine::Register<WheelFace, WheelScreen>();
}
