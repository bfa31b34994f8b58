#pragma once
#include "engine/data/Http.h"
#include "services/GameServer.h"

namespace services {

// A game server reached over HTTP. Requests contain the player's key, so servers on other machines must use https.
class RemoteServer : public GameServer {
 public:
  explicit RemoteServer(std::string address);
  engine::Operation<Reply> Send(const Request& request) override;
  std::string Address() const override { return address; }

 private:
  const std::string address;  // ends in "/"
  engine::Http http;
};

}  // namespace services
