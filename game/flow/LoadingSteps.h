#pragma once
#include "engine/scene/Routine.h"

// Steps that the current loading queue runs one after another. `weight` is a step's share of the loading bar, relative
// to the other steps; `message` is the key of the text shown meanwhile.
namespace flow {

void AddStep(float weight, const char* message, void (*work)());
void AddStep(float weight, const char* message, engine::Routine (*work)(engine::Component&));
void StartQueue();  // runs the queue and shows its progress on the loading screen

}  // namespace flow
