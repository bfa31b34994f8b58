#pragma once
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "game/loading/Module.h"

namespace loading {

// Loads modules one after another, and is a module itself. Visible modules fill the progress; when none is left the
// queue tells that it is complete and goes on with the silent ones in the background. Modules may be added while it
// runs: they take the part of the bar that is still empty, so it never goes back.
class ModuleLoadingQueue : public ILoadableGameModule {
 public:
  using Module = std::shared_ptr<ILoadableGameModule>;

  void AddModule(Module module, bool silent = false);
  void ForceModule(const Module& module);  // moves it to the visible ones, or adds it there

  const std::string& LoadingMessage() const override;
  float LoadingProgress() override;
  float LoadingWeight() const override { return loadingWeight; }
  void SetLoadingWeight(float weight) { loadingWeight = weight; }
  bool IsLoading() const override { return isLoading; }
  bool IsLoaded() const override { return isLoaded; }
  bool IsSilentLoading() const { return isSilentLoading; }  // anything at all is running
  bool IsSilentLoaded() const { return isSilentLoaded; }    // the silent ones too

  void LoadModule() override;
  void UnloadModule() override;
  void UnloadModule(const Module& module);
  void Cancel() override;  // with all that is in it

 private:
  struct LoadableModuleStatus {
    Module module;
    bool silent = false;
  };

  void BeginVisible();
  void TakeNext();
  void TakeFrom(std::deque<Module>& lane, bool silent);
  bool FinishCurrent();  // true when it was a visible one
  void Stop(const std::string& error);
  void RecalculateWeights();
  float CurrentPart() const;  // the finished part of the current module's weight
  bool IsQueued(const Module& module) const;
  void CheckWeight(const Module& module) const;

  LoadableModuleStatus currentModule;
  engine::Connection currentComplete, currentFailed;
  std::deque<Module> modules, silentModules;
  std::vector<LoadableModuleStatus> loaded;

  float loadingWeight = 0;
  float loadingProgress = 0;
  float weightsSum = 0;
  float loadedWeightsSum = 0;
  bool isLoading = false;
  bool isLoaded = false;
  bool isSilentLoading = false;
  bool isSilentLoaded = false;
};

}  // namespace loading
