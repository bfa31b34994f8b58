#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <queue>
#include <stdexcept>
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
  // If a completion listener throws, reports the module as failed. Otherwise anything waiting for it would hang.
  void RaiseLoadingComplete();
};

class LoadingPipelineException : public std::runtime_error {
 public:
  LoadingPipelineException(const std::type_info& module, std::string status);
  LoadingPipelineException(std::string module, std::string status);

  std::string Module;
  std::string Status;  // "is already loading", "has no modules"
};

class LoadingOrderException : public std::runtime_error {
 public:
  LoadingOrderException(std::string targetModule, std::string requiredModule);

  std::string TargetModule;
  std::string RequiredModule;
};

// Keeps track of its state. Derived classes start their work in LoadModule, and end it with `OnModuleLoaded` or `Fail`.
class DefaultModule : public ILoadableGameModule {
 public:
  explicit DefaultModule(float loadingWeight, std::string loadingMessage = {});

  const std::string& LoadingMessage() const override { return loadingMessage; }
  float LoadingProgress() override { return loadingProgress; }
  float LoadingWeight() const override { return loadingWeight; }
  bool IsLoading() const override { return isLoading; }
  bool IsLoaded() const override { return isLoaded; }

  void LoadModule() override;
  void UnloadModule() override;
  void Fail(const std::string& error);

 protected:
  virtual void OnModuleLoaded();
  void SetLoadingProgress(float progress) { loadingProgress = progress; }

 private:
  const std::string loadingMessage;
  const float loadingWeight;
  float loadingProgress = 0;
  bool isLoading = false;
  bool isLoaded = false;
};

// Does nothing by itself: its owner does the work, and then calls `ModuleLoaded`.
class EmptyModule : public DefaultModule {
 public:
  using DefaultModule::DefaultModule;
  void ModuleLoaded() { OnModuleLoaded(); }
};

// Runs all its actions inside LoadModule.
class ActionModule : public EmptyModule {
 public:
  using EmptyModule::EmptyModule;
  void AddAction(std::function<void()> action) { actions.push(std::move(action)); }
  void LoadModule() override;
  void Cancel() override;  // also drops the remaining actions

 protected:
  void CallNext();

  std::queue<std::function<void()>> actions;
};

// Runs one action per frame: the first inside LoadModule, the others each at the end of a frame.
class RoutineActionModule : public ActionModule {
 public:
  using ActionModule::ActionModule;
  void LoadModule() override;

 private:
  static engine::Routine Run(engine::Component& host, std::shared_ptr<RoutineActionModule> self);
};

// Runs a routine until it ends or fails. Cancelling the module stops the routine.
class RoutineModule : public EmptyModule {
 public:
  RoutineModule(float loadingWeight, std::string loadingMessage, std::function<engine::Routine()> begin);
  void LoadModule() override;
  void Cancel() override;

 private:
  static engine::Routine Run(engine::Component& host, std::shared_ptr<RoutineModule> self);

  std::function<engine::Routine()> begin;
  std::optional<engine::Routine> work;
};

}  // namespace loading
