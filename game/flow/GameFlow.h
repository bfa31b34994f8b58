#pragma once
#include <memory>
#include <string>

#include "game/app/AppContext.h"

namespace loading {
class ILoadableGameModule;
}

namespace flow {

// Makes the services of the game, then leads it from state to state. Stands beside `App`.
class GameFlow : public engine::Component, public app::NeedsAppContext {
 public:
  static GameFlow& Instance();
  void Init(app::AppContext& value) override { context = &value; }
  void AppInit();
  void OnLateUpdate() override;

  // The loading screen follows the load. One that fails ends a game that was started right into a dungeon, with the
  // reason; other players are told it, and may try again.
  void ShowLoading(const std::shared_ptr<loading::ILoadableGameModule>& load);
  void FailLoading(const std::string& error);
  const std::string& Fault() const { return fault; }  // empty while there is none
  void SendWhenLoaded(const char* event);             // once the queue that is running has ended

  void FollowFights();  // of the session

 private:
  void MakeServices();
  engine::Routine LookForTexts();
  void Suspend();
  void Resume();
  engine::Routine StartSessionAgain();

  app::AppContext* context = nullptr;
  std::string fault;
  engine::Connection loaded, loadingFailed;
};

// Reads what keeps the game from going on.
class FaultText : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace flow
