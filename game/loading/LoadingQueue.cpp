#include "game/loading/LoadingQueue.h"

#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"
#include "engine/data/Localisation.h"
#include "engine/scene/World.h"

namespace loading {

LoadingQueue& LoadingQueue::Instance() {
  static engine::PerWorld<engine::Ref<LoadingQueue>> instance;
  if (!*instance) *instance = engine::World::Current().PersistentScene().AddObject("LoadingQueue").Add<LoadingQueue>();
  return **instance;
}

void LoadingQueue::AddScene(float weight, std::string message, std::string scene,
                            std::function<void(engine::Scene&)> setUp) {
  Add(weight, std::move(message), [=, this] { return LoadScene(scene, setUp); });
}

engine::Routine LoadingQueue::LoadScene(std::string name, std::function<void(engine::Scene&)> setUp) {
  const auto load = engine::World::Current().LoadScene(name, setUp);
  co_await load;
  if (load.Failed()) throw std::runtime_error(load.Error());
}

void LoadingQueue::Start() {
  if (!isLoading) Run();
  onStarted.Raise();
}

void LoadingQueue::Stop() {
  StopRoutines();
  steps.clear();
  isLoading = false;
}

engine::Routine LoadingQueue::Run() {
  isLoading = true;
  progress = partDone = 0;
  while (!steps.empty()) {
    // A copy, because the step may stop the queue. This routine then ends at the next `co_await`.
    const Step step = steps.front();
    text = engine::Translate(step.message);
    try {
      const engine::Routine work = step.work();
      co_await work;
    } catch (...) {
      engine::WriteException(std::current_exception(), "Loading");
      Stop();
      onFailed.Raise(engine::MessageOf(std::current_exception()));
      co_return;
    }
    Advance(1);
    steps.pop_front();
    partDone = 0;
    if (!steps.empty()) co_await engine::EndOfFrame();  // so that the loading screen is drawn before the next step
  }
  isLoading = false;
  reservedWeight = 0;
}

engine::Routine LoadingQueue::Call(std::function<void()> function) {
  function();
  co_return;
}

void LoadingQueue::ShowProgress(float partOfStep, std::string newText) {
  Advance(partOfStep);
  text = std::move(newText);
}

// Everything that isn't done yet shares the rest of the bar. So the bar never goes back, even if steps are added.
void LoadingQueue::Advance(float newPart) {
  const float weight = steps.front().weight;
  const float weightDone = weight * (newPart - partDone);  // since the last call
  float weightLeft = reservedWeight - weight * partDone;   // until now
  for (const Step& step : steps) weightLeft += step.weight;
  progress += (1 - progress) * weightDone / weightLeft;
  partDone = newPart;
}

}  // namespace loading
