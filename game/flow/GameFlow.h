#pragma once
#include "game/flow/AppContext.h"
#include "game/flow/Presence.h"

namespace flow {

// Starts the game: creates its services and enters the first of its states. After that, it only handles what can happen
// in any state: the player leaves or returns, or the game server sends something. Attached to the same object as `App`.
class GameFlow : public engine::Component, public NeedsAppContext {
 public:
  static GameFlow& Instance();
  void Init(AppContext& value) override { context = &value; }
  void AppInit();  // starts the game
  void OnLateUpdate() override;

 private:
  void ListenToProgram();
  void ListenToServer();
  engine::Routine CheckForTextUpdates();

  AppContext* context = nullptr;  // set before the game starts
  Presence presence{*this};
};

}  // namespace flow
