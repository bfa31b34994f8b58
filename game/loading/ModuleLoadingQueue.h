#pragma once
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "game/loading/LoadingBar.h"
#include "game/loading/Module.h"

namespace loading {

// Loads modules one after another, and is a module itself. More modules can be added at any time:
// - While the queue is running, they are loaded after the others.
// - When all modules are loaded, the queue notifies its listeners. If one of them adds a module, the queue goes on, and
//   notifies them again at the end.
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
  void Cancel() override;  // also cancels the current module and drops the rest

 private:
  enum class State {
    Idle,        // hasn't been started yet, has failed or was cancelled
    Loading,     // a module is being loaded
    Completing,  // all modules are loaded, and the queue's listeners are just being notified
    Loaded,
  };

  void StartNext();
  void FinishCurrent();
  void Fail(const std::string& error);
  void ForgetCurrent();
  bool IsRunning() const { return state == State::Loading || state == State::Completing; }
  float RemainingWeight() const;

  State state = State::Idle;
  std::deque<Module> modules;  // still to be loaded
  Module currentModule;        // null between two modules
  engine::Connection currentComplete, currentFailed;
  std::vector<Module> loaded;  // kept, because each is still notifying its listeners when the next one starts

  float loadingWeight = 0;
  LoadingBar bar;
};

}  // namespace loading
