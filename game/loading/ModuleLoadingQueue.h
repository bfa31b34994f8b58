#pragma once
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "game/loading/Module.h"

namespace loading {

// Loads modules one after another, and is a module itself. Modules can be added while it runs: they share the rest of
// the bar, so that progress never goes backwards. Modules added by a completion listener are loaded, too.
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
  void Cancel() override;  // also cancels the current module and drops the rest

 private:
  void Advance();  // finishes the current module, if any, and starts the next one
  void StartNext();
  bool FinishCurrent();  // false if there was none
  void Stop(const std::string& error);
  void RecalculateWeights();
  float CurrentLoadedWeight() const;  // the part of the current module's weight that is done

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
  bool isRunning = false;  // like isLoading, but stays true for completion listeners and the modules they add
};

}  // namespace loading
