/*
 * Registers the component classes of this folder with the engine in one call, including
 * `FaultText`, which `ErrorHandler.h` declares.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/flow/AppLoader.h"
#include "game/flow/ErrorHandler.h"
#include "game/flow/ForceUpdatePresenter.h"
#include "game/flow/GameFlow.h"
#include "game/flow/QuitOnEscape.h"

void flow::RegisterFlow() {
  engine::Register<AppLoader, AppLoaderLoader, FaultText, ForceUpdatePresenter, GameFlow, QuitOnEscape>();
}
