#pragma once
#include "engine/scene/Routine.h"

namespace flow {

void AskForNews();  // called when the player enters the hall

// Shows news in the hall one at a time, each as soon as no other window is open or about to open.
engine::Routine ShowNews(engine::Component& flow);

}  // namespace flow
