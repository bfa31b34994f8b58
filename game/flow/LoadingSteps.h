#pragma once
#include "engine/scene/Routine.h"

// What the queue that is running does one after the other. The player reads the message, a term, meanwhile.
namespace flow {

void AddStep(float weight, const char* message, void (*work)());
void AddStep(float weight, const char* message, engine::Routine (*work)(engine::Component&));
void StartQueue();  // a new one, with a loading screen of its own

}  // namespace flow
