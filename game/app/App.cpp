#include "game/app/App.h"

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "game/app/Game.h"
#include "game/app/GlobalLoadingQueue.h"
#include "game/app/StateMachine.h"

namespace app {

namespace {

struct Services {
  engine::Ref<App> instance;
  std::unique_ptr<StateMachine> flow;
  engine::Ref<Game> game;
  engine::Event<> onQuit, onResume, onSuspend;
  engine::Event<float> onUpdate;
};

engine::PerWorld<Services> services;

template <class T>
T& Existing(const std::unique_ptr<T>& service) {
  if (service) return *service;
  throw std::logic_error(fmt::format("App has no {} yet", engine::TypeName<T>()));
}

void ChangeFlow(const char* state) {
  GlobalLoadingQueue::CloseWithModule();
  if (App::HasFSM()) App::FSM().ChangeState(state);
}

}  // namespace

engine::Ref<App> App::Instance() {
  return services->instance;
}
StateMachine& App::FSM() {
  return Existing(services->flow);
}
bool App::HasFSM() {
  return services->flow != nullptr;
}

app::Game& App::Game() {
  return *services->game;
}
bool App::HasGame() {
  return static_cast<bool>(services->game);
}
void App::SetGame(app::Game& game) {
  services->game = game;
}

engine::Event<>& App::OnQuit() {
  return services->onQuit;
}
engine::Event<>& App::OnResume() {
  return services->onResume;
}
engine::Event<>& App::OnSuspend() {
  return services->onSuspend;
}
engine::Event<float>& App::OnUpdated() {
  return services->onUpdate;
}

void App::SendUIEvent(foundation::UIView& sender, const std::any&) {
  FSM().UIEvent(sender);
}
void App::Logout() {
  ChangeFlow("ConnectionLostState");
}
void App::Reload() {
  ChangeFlow("ReloadingState");
}

void App::OnCreate() {
  if (const engine::Ref<App> older = services->instance) older->Owner().Destroy();
  services->instance = *this;
  engine::World::Current().MakeLasting(Owner());
}

void App::OnUpdate() {
  if (HasFSM()) FSM().Service();
  services->onUpdate.Raise(engine::Time::Delta());
}

}  // namespace app
