#pragma once
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "game/loading/Module.h"

namespace loading {

// Loads modules one after another, and is a module itself. Modules may be added while it runs: they take the part of
// the bar that is still empty, so it never goes back. What is added when it has just ended is loaded as well.
class ModuleLoadingQueue : public ILoadableGameModule {
 public:
  using Module = std::shared_ptr<ILoadableGameModule>;

  void AddModule(Module module);

  const std::string& LoadingMessage() const override;
  float LoadingProgress() override;
  float LoadingWeight() const override { return loadingWeight; }
  void SetLoadingWeight(float weight) { loadingWeight = weight; }
  bool IsLoading() const override { return isLoading; }
  bool IsLoaded() const override { return isLoaded; }

  void LoadModule() override;
  void UnloadModule() override;
  void UnloadModule(const Module& module);
  void Cancel() override;  // with all that is in it

 private:
  void TakeNext();
  void Begin();          // the first of those that wait
  bool FinishCurrent();  // false when there was none
  void Stop(const std::string& error);
  void RecalculateWeights();
  float CurrentPart() const;  // the finished part of the current module's weight

  Module currentModule;
  engine::Connection currentComplete, currentFailed;
  std::deque<Module> modules;
  std::vector<Module> loaded;

  float loadingWeight = 0;
  float loadingProgress = 0;
  float weightsSum = 0;
  float loadedWeightsSum = 0;
  bool isLoading = false;
  bool isLoaded = false;
  bool isRunning = false;  // also while it tells that it has ended
};

}  // namespace loading
