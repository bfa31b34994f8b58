#include "game/app/App.h"

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/scene/World.h"
#include "game/app/Game.h"
#include "game/foundation/StateMachine.h"

namespace app {

namespace {

struct State {
  engine::Ref<App> instance;
  Services services;
  engine::Ref<Game> game;
  engine::Event<> onQuit, onResume, onSuspend;
  engine::Event<float> onUpdate;
};

engine::PerWorld<State> state;

}  // namespace

engine::Ref<App> App::Instance() {
  return state->instance;
}
app::Services& App::Services() {
  return state->services;
}
model::Data& App::Data() {
  return Service<model::Data>();
}

foundation::StateMachine& App::FSM() {
  return Service<foundation::StateMachine>();
}
bool App::HasFSM() {
  return Services().Find<foundation::StateMachine>() != nullptr;
}
app::Game& App::Game() {
  return *state->game;
}
bool App::HasGame() {
  return static_cast<bool>(state->game);
}
void App::SetGame(engine::Ref<app::Game> game) {
  state->game = std::move(game);
}

engine::Event<>& App::OnQuit() {
  return state->onQuit;
}
engine::Event<>& App::OnResume() {
  return state->onResume;
}
engine::Event<>& App::OnSuspend() {
  return state->onSuspend;
}
engine::Event<float>& App::OnUpdated() {
  return state->onUpdate;
}

const StartOptions& App::StartOptions() {
  return Instance()->context->start;
}

void App::OnCreate() {
  if (const engine::Ref<App> older = state->instance) older->Owner().Destroy();
  state->instance = *this;
  engine::World::Current().MakePersistent(Owner());
  Listen(engine::Application::OnPause(), [this](bool paused) { OnApplicationPause(paused); });
  Listen(engine::Application::OnQuit(), [this] { OnApplicationQuit(); });
}

void App::OnUpdate() {
  state->onUpdate.Raise(engine::Time::Delta());
}

void App::OnApplicationPause(bool paused) {
  if (!started) return;
  if (paused)
    OnSuspend().RaiseSafely();
  else
    OnResume().RaiseSafely();
}

// Quitting also suspends the game, which saves it and sends what is left to report.
void App::OnApplicationQuit() {
  OnQuit().RaiseSafely();
  OnSuspend().RaiseSafely();
}

}  // namespace app
