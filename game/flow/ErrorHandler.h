#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace flow {

// Handles errors after which the game can't go on, such as content that can't be loaded:
// - If the game was started directly in a fight, it quits with the error.
// - If it uses data tables from a server, they may be the cause. Then the game restarts by itself.
// - Otherwise, the player sees the error, and can restart the game.
class ErrorHandler {
 public:
  void Handle(const std::string& error);
  const std::string& ShownError() const { return shownError; }  // the error that the player sees; empty if none

 private:
  std::string shownError;
};

// The label with the error that the player sees
class FaultText : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace flow
