#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/presentation/CameraControl.h"

void presentation::RegisterPresentation() {
  engine::Register<CameraControl>();
}
