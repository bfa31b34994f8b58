#pragma once
#include "engine/scene/Routine.h"

// Steps that the current loading queue runs one after another. `message` is the term shown to the player meanwhile.
namespace flow {

void AddStep(float weight, const char* message, void (*work)());
void AddStep(float weight, const char* message, engine::Routine (*work)(engine::Component&));
void StartQueue();  // runs the queue and shows its progress on the loading screen

}  // namespace flow
