/*
 * Fills the global loading queue and starts it. Both forms of `AddStep` append a module with a
 * translated message: one for a plain function, one for a routine. `StartQueue` comes after them.
 */
#include "game/flow/LoadingSteps.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/flow/LoadingWatch.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/RoutineHost.h"

namespace flow {

using loading::GlobalLoadingQueue;

void AddStep(float weight, const char* message, void (*work)()) {
  GlobalLoadingQueue::AddModule(std::make_shared<loading::ActionModule>(weight, engine::Translate(message), work,
                                                                        loading::ActionModule::End::WithFrame));
}

void AddStep(float weight, const char* message, engine::Routine (*work)(engine::Component&)) {
  // The lambda delays the call, so adding the step doesn't start the routine yet.
  const auto begin = [work] { return work(loading::RoutineHost::Instance()); };
  GlobalLoadingQueue::AddModule(std::make_shared<loading::RoutineModule>(weight, engine::Translate(message), begin));
}

void StartQueue() {
  // Connect the screen and the error handler first, so that they don't miss anything from the
  // first step.
  app::App::Service<LoadingWatch>().Show(GlobalLoadingQueue::Root());
  GlobalLoadingQueue::LoadModule();
}

}  // namespace flow
