#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <queue>
#include <string>

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"

namespace loading {

// A piece of work that takes time. The loading screen shows its progress and message, and a queue runs modules one
// after another. A module may complete inside LoadModule or many frames later. Create modules with std::make_shared.
class ILoadableGameModule : public std::enable_shared_from_this<ILoadableGameModule> {
 public:
  virtual ~ILoadableGameModule() = default;

  virtual const std::string& LoadingMessage() const = 0;
  virtual float LoadingProgress() = 0;      // 0 to 1
  virtual float LoadingWeight() const = 0;  // share of the queue's progress; greater than 0
  virtual bool IsLoading() const = 0;
  virtual bool IsLoaded() const = 0;

  virtual void LoadModule() = 0;
  virtual void UnloadModule() = 0;
  virtual void Cancel();  // from now on, neither completion nor failure is reported

  engine::Event<> OnLoadingStart;
  engine::Event<> OnLoadingComplete;
  engine::Event<const std::string&> OnLoadingFailed;  // the reason; the module won't complete any more

 protected:
  // If a completion listener throws, also reports the module as failed, because otherwise anything waiting for it would
  // hang. Then lets the exception through.
  void RaiseLoadingComplete();
};

// The base of most modules. Derived classes start their work in `LoadModule`. When it is done, they call
// `OnModuleLoaded`, or `Fail` if it went wrong.
class DefaultModule : public ILoadableGameModule {
 public:
  explicit DefaultModule(float loadingWeight, std::string loadingMessage = {});

  const std::string& LoadingMessage() const override { return loadingMessage; }
  float LoadingProgress() override { return loadingProgress; }
  float LoadingWeight() const override { return loadingWeight; }
  bool IsLoading() const override { return state == State::Loading; }
  bool IsLoaded() const override { return state == State::Loaded; }

  void LoadModule() override;
  void UnloadModule() override;
  void Fail(const std::string& error);  // does nothing unless the module is loading

 protected:
  void OnModuleLoaded();  // completes the module
  void SetLoadingProgress(float progress) { loadingProgress = progress; }

 private:
  enum class State { Unloaded, Loading, Loaded };

  const std::string loadingMessage;
  const float loadingWeight;
  float loadingProgress = 0;
  State state = State::Unloaded;
};

// Does nothing by itself: its owner does the work, and then calls `ModuleLoaded`.
class EmptyModule : public DefaultModule {
 public:
  using DefaultModule::DefaultModule;
  void ModuleLoaded() { OnModuleLoaded(); }
};

// Runs all its actions inside `LoadModule`, which lets their exceptions through.
class ActionModule : public DefaultModule {
 public:
  using DefaultModule::DefaultModule;
  void AddAction(std::function<void()> action) { actions.push(std::move(action)); }
  void LoadModule() override;
  void Cancel() override;  // also drops the remaining actions

 protected:
  void RunNextAction();

  std::queue<std::function<void()>> actions;
};

// Runs one action per frame: the first inside `LoadModule`, the others each at the end of a frame. There, no caller
// could catch their exceptions, so they fail the module.
class RoutineActionModule : public ActionModule {
 public:
  using ActionModule::ActionModule;
  void LoadModule() override;

 private:
  static engine::Routine Run(engine::Component& host, std::shared_ptr<RoutineActionModule> self);
};

// Runs a routine until it ends or fails. Cancelling the module stops the routine.
class RoutineModule : public DefaultModule {
 public:
  RoutineModule(float loadingWeight, std::string loadingMessage, std::function<engine::Routine()> begin);
  void LoadModule() override;
  void Cancel() override;

 private:
  static engine::Routine Run(engine::Component& host, std::shared_ptr<RoutineModule> self);

  std::function<engine::Routine()> begin;
  std::optional<engine::Routine> work;  // nullopt before `LoadModule`
};

}  // namespace loading
