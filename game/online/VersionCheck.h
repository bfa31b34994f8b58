#pragma once
#include <optional>

#include "game/online/Messages.h"
#include "game/online/NetworkClient.h"

namespace online {

// Whether this version of the game may still run. An external game server sets the minimum version, and nothing else
// starts before it has responded. With the built-in server, the game can always run.
class VersionCheck {
 public:
  explicit VersionCheck(NetworkClient& client) : client(client) {}

  engine::Operation<ClientSetupInfoDto> RequestMinimumVersion();  // once per run of the program, unless it fails
  bool CanExecuteApp() const;                                     // call after `RequestMinimumVersion` has completed
  void RequireUpdate() { isOutdated = true; }  // called when something else shows that an update is required

 private:
  NetworkClient& client;
  std::optional<engine::Operation<ClientSetupInfoDto>> minimumVersion;
  bool isOutdated = false;
};

// Compares number by number. A missing number is lower than any other.
bool IsAtLeast(std::string_view version, const VersionDto& lowest);

}  // namespace online
