#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/tutorial/TutorialCanvas.h"

void tutorial::RegisterTutorial() {
  engine::Register<TutorialCanvas>();
}
