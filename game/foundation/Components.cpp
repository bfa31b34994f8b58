/*
 * Makes the foundation's component class, `UIView`, known to the engine.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/foundation/UIView.h"

void foundation::RegisterFoundation() {
  engine::Register<UIView>();
}
