#pragma once
#include "game/server/Server.h"
#include "tools/server/Receiver.h"

namespace server {

// Answers the games of others. What it has confirmed lies on the disk: as long as that takes nothing, every question
// fails, and the games ask again.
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
