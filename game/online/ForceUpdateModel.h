#pragma once
#include <optional>

#include "game/online/Messages.h"
#include "game/online/NetworkClient.h"

namespace online {

// Whether this version of the game may still run. A game server elsewhere says which is the lowest that may, and
// nothing else starts before it has. A game that answers itself always runs.
class ForceUpdateModel {
 public:
  explicit ForceUpdateModel(NetworkClient& client) : client(client) {}

  engine::Operation<ClientSetupInfoDto> Ask();  // once for a run of the program, unless nobody answered
  bool CanExecuteApp() const;                   // by the answer
  void NeedUpdate() { isOutdated = true; }      // something else has shown it

 private:
  NetworkClient& client;
  std::optional<engine::Operation<ClientSetupInfoDto>> asked;
  bool isOutdated = false;
};

// Compares number by number. A number that a version lacks is lower than any.
bool IsAtLeast(std::string_view version, const VersionDto& lowest);

}  // namespace online
