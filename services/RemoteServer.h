#pragma once
#include "engine/data/Http.h"
#include "services/GameServer.h"

namespace services {

// A game server that somebody runs, reached by HTTP. Keys travel only by https, or within this machine: any other
// address is refused.
class RemoteServer : public GameServer {
 public:
  explicit RemoteServer(std::string address);
  engine::Operation<Reply> Ask(const Request& request) override;
  std::string Address() const override { return address; }

 private:
  const std::string address;  // ends in "/"
  engine::Http http;
};

}  // namespace services
