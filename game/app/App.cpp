/*
 * Keeps one Globals record per world and serves it through static accessors, so that callers reach
 * the services, the session and the application events without holding a pointer to the root. The
 * root component enters itself in OnCreate, while the session comes separately through SetGame.
 * Engine callbacks for pause, quit and each frame are passed on as the events kept here.
 */
#include "game/app/App.h"

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/input/Application.h"
#include "engine/scene/World.h"
#include "game/app/Game.h"
#include "game/foundation/StateMachine.h"

namespace app {

namespace {

struct Globals {
  engine::Ref<App> instance;
  Services services;
  engine::Ref<Game> game;
  engine::Event<> onQuit, onResume, onSuspend;
  engine::Event<float> onUpdate;
};

engine::PerWorld<Globals> globals;

}  // namespace

engine::Ref<App> App::Instance() {
  return globals->instance;
}
app::Services& App::Services() {
  return globals->services;
}
model::SavedGame& App::SavedGame() {
  return Service<model::SavedGame>();
}

Flow& App::FSM() {
  return Service<Flow>();
}
bool App::HasFSM() {
  return Services().Find<Flow>() != nullptr;
}
// Dereferences the session without a check, as SessionServices does through it. SetGame must have
// stored a game before; HasGame tells whether it has.
app::Game& App::Game() {
  return *globals->game;
}
bool App::HasGame() {
  return static_cast<bool>(globals->game);
}
app::Services& App::SessionServices() {
  return Game().services;
}
void App::SetGame(engine::Ref<app::Game> game) {
  globals->game = std::move(game);
}

engine::Event<>& App::OnQuit() {
  return globals->onQuit;
}
engine::Event<>& App::OnResume() {
  return globals->onResume;
}
engine::Event<>& App::OnSuspend() {
  return globals->onSuspend;
}
engine::Event<float>& App::OnUpdated() {
  return globals->onUpdate;
}

void App::OnCreate() {
  // The older root is destroyed while the slot still refers to it, because the next line
  // overwrites that reference.
  if (const engine::Ref<App> older = globals->instance) older->Owner().Destroy();
  globals->instance = *this;
  engine::World::Current().MakePersistent(Owner());
  Listen(engine::Application::OnPause(), [this](bool paused) { OnApplicationPause(paused); });
  Listen(engine::Application::OnQuit(), [this] { OnApplicationQuit(); });
}

void App::OnUpdate() {
  globals->onUpdate.Raise(engine::Time::Delta());
}

void App::OnApplicationPause(bool paused) {
  // A pause before OnStart has run is dropped, so no listener has to suspend or resume a game that
  // hasn't started. Quitting has no such condition.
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
