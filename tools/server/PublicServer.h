#pragma once
#include "game/server/Server.h"
#include "tools/server/Receiver.h"

namespace server {

// The game server for other people's games. Everything it confirms is on disk: as long as the disk can't be written to,
// every request fails and the games try again.
class PublicServer {
 public:
  explicit PublicServer(const std::filesystem::path& folder);
  services::Reply Handle(const services::Request& request, engine::DateTime now);

 private:
  const engine::Files files;
  Server game;
  const Receiver reports;
};

}  // namespace server
