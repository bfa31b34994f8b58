#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/loading/LoadingInterface.h"

void loading::RegisterLoading() {
  engine::Register<LoadingInterface, LoadingQueue>();
}
