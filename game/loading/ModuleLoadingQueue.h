#pragma once
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "game/loading/Module.h"

namespace loading {

// Loads modules one after another, and is a module itself. Modules can be added at any time, even while the queue is
// running and by listeners that are notified of its completion. In this case, it just goes on.
//
// If a module fails, the queue fails as well, and the remaining modules wait for the next `LoadModule`.
class ModuleLoadingQueue : public ILoadableGameModule {
 public:
  using Module = std::shared_ptr<ILoadableGameModule>;

  void AddModule(Module module);

  const std::string& LoadingMessage() const override;  // that of the current module
  float LoadingProgress() override;
  float LoadingWeight() const override { return loadingWeight; }
  void SetLoadingWeight(float weight) { loadingWeight = weight; }
  bool IsLoading() const override { return state == State::Loading; }
  bool IsLoaded() const override;

  void LoadModule() override;
  void UnloadModule() override;
  void UnloadModule(const Module& module);
  void Cancel() override;  // also cancels the current module and drops the rest

 private:
  enum class State {
    Idle,        // hasn't been started yet, has failed or was cancelled
    Loading,     // a module is being loaded
    Completing,  // all modules are loaded, and the queue's listeners are being notified
    Loaded,
  };

  void StartNext();
  void FinishCurrent();
  void Fail(const std::string& error);
  void ForgetCurrent();
  float RemainingWeight() const;

  State state = State::Idle;
  std::deque<Module> modules;  // still to be loaded
  Module currentModule;        // null between two modules
  engine::Connection currentComplete, currentFailed;
  std::vector<Module> loaded;

  float loadingWeight = 0;

  // The progress bar never goes back. When modules are added, the full part of it stays full, and everything that
  // remains to be loaded shares the rest.
  float progress = 0;         // as last seen by the player
  float fullPart = 0;         // the progress when modules were last added
  float weightOfTheRest = 0;  // the weight that remained to be loaded at that time
};

}  // namespace loading
