/*
 * Registers the component classes of the tutorial with the engine, all in one call.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/tutorial/Darkness.h"
#include "game/tutorial/FingerView.h"
#include "game/tutorial/MascotView.h"
#include "game/tutorial/TutorialCanvas.h"

void tutorial::RegisterTutorial() {
  engine::Register<Darkness, FingerView, MascotView, TutorialCanvas>();
}
