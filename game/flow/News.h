#pragma once
#include "engine/scene/Routine.h"

namespace flow {

void AskForNews();  // as soon as the player is in the hall

// The hall tells him one thing after the other, each once nothing else lies over it, nor will.
engine::Routine TellNews(engine::Component& flow);

}  // namespace flow
