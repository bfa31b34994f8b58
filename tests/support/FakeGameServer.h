#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/core/BackgroundWork.h"
#include "services/GameServer.h"

// A fake game server that responds as the test says and records all requests. The game treats it as an external one.
class FakeGameServer : public services::GameServer {
 public:
  explicit FakeGameServer(std::string address = "https://server.test/") : address(std::move(address)) {}

  std::function<std::optional<services::Reply>(const services::Request&)> answer;  // nullopt if the server is down
  std::vector<services::Request> requests;

  engine::Operation<services::Reply> Send(const services::Request& request) override {
    requests.push_back(request);
    return engine::RunInBackground([answer = answer, request] {
      const auto reply = answer ? answer(request) : std::nullopt;
      if (!reply) throw std::runtime_error("Nobody answers");
      return *reply;
    });
  }
  std::string Address() const override { return address; }

 private:
  const std::string address;
};
