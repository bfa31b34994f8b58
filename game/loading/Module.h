#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"

namespace loading {

// A piece of work that takes time. The loading screen shows its progress and message, and a queue runs modules one
// after another. `LoadModule` starts the work. It may be complete when that returns, or many frames later. Create
// modules with std::make_shared.
class ILoadableGameModule : public std::enable_shared_from_this<ILoadableGameModule> {
 public:
  virtual ~ILoadableGameModule() = default;

  virtual const std::string& LoadingMessage() const = 0;
  virtual float LoadingProgress() = 0;      // 0 to 1
  virtual float LoadingWeight() const = 0;  // share of the queue's progress; greater than 0
  virtual bool IsLoading() const = 0;
  virtual bool IsLoaded() const = 0;

  virtual void LoadModule() = 0;
  virtual void Cancel();  // from now on, neither completion nor failure is reported

  engine::Event<> OnLoadingStart;
  engine::Event<> OnLoadingComplete;
  engine::Event<const std::string&> OnLoadingFailed;  // with the reason

 protected:
  // Notifies the listeners. If one of them throws, the others would wait forever. So this then also raises
  // `OnLoadingFailed`, and rethrows the exception.
  void RaiseLoadingComplete();
};

// The base of most modules. Their owner or a derived class does the work, and then calls `Complete` or `Fail`.
class DefaultModule : public ILoadableGameModule {
 public:
  explicit DefaultModule(float loadingWeight, std::string loadingMessage = {});

  const std::string& LoadingMessage() const override { return loadingMessage; }
  float LoadingProgress() override { return loadingProgress; }
  float LoadingWeight() const override { return loadingWeight; }
  bool IsLoading() const override { return state == State::Loading; }
  bool IsLoaded() const override { return state == State::Loaded; }

  void LoadModule() override;
  void SetLoadingProgress(float progress) { loadingProgress = progress; }
  void Complete();
  void Fail(const std::string& error);  // does nothing unless the module is loading

 private:
  enum class State { Idle, Loading, Loaded };

  const std::string loadingMessage;
  const float loadingWeight;
  float loadingProgress = 0;
  State state = State::Idle;
};

// Calls a function. If the function throws, so does `LoadModule`.
class ActionModule : public DefaultModule {
 public:
  enum class End {
    Immediately,  // completes inside `LoadModule`
    WithFrame,    // completes at the end of the frame, so that the loading screen is drawn before the next module
  };
  ActionModule(float loadingWeight, std::string loadingMessage, std::function<void()> action, End end);
  void LoadModule() override;

 private:
  static engine::Routine CompleteWithFrame(engine::Component& host, std::shared_ptr<ActionModule> self);

  const std::function<void()> action;
  const End end;
};

// Runs a routine until it ends or fails. Cancelling the module stops the routine.
class RoutineModule : public DefaultModule {
 public:
  RoutineModule(float loadingWeight, std::string loadingMessage, std::function<engine::Routine()> begin);
  void LoadModule() override;
  void Cancel() override;

 private:
  static engine::Routine Run(engine::Component& host, std::shared_ptr<RoutineModule> self);

  const std::function<engine::Routine()> begin;
  std::optional<engine::Routine> work;  // nullopt before `LoadModule`
};

}  // namespace loading
