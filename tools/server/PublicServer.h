#pragma once
#include <cstdint>

#include "game/server/Server.h"
#include "tools/server/Receiver.h"

namespace server {

// The game server for other people's games. Everything it confirms is on disk: as long as the disk can't be written to,
// every request fails and the games try again.
//
// So nobody may fill the disk. The last `reservedSpace` bytes are for players who already have an account: new players
// and reports are rejected.
class PublicServer {
 public:
  explicit PublicServer(const std::filesystem::path& folder, std::uintmax_t reservedSpace = 200'000'000);
  services::Reply Handle(const services::Request& request, engine::DateTime now);  // the path must not have a query

 private:
  bool IsDiskNearlyFull() const;

  const engine::Files files;
  Server game;
  const Receiver reports;
  const std::uintmax_t reservedSpace;
};

}  // namespace server
