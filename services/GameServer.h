#pragma once
#include <chrono>
#include <string>

#include "engine/core/Operation.h"

namespace services {

struct Request {
  std::string path;  // "session/end"
  std::string body;  // JSON; empty for read-only requests
  std::string key;   // authenticates the player
  std::string id;    // stays the same for retries, so that the server repeats its reply but not the action
  std::chrono::seconds timeout{30};
};
struct Reply {
  int status = 200;  // an HTTP status code
  std::string body;
};

// Throws if the request failed or the status isn't 200.
inline const std::string& BodyOf(const engine::Operation<Reply>& operation) {
  const Reply& reply = operation.Value();
  if (reply.status != 200) throw std::runtime_error("status " + std::to_string(reply.status));
  return reply.body;
}

// Stores the players' accounts. It is either built into the game or runs elsewhere.
class GameServer {
 public:
  virtual ~GameServer() = default;
  virtual engine::Operation<Reply> Send(const Request& request) = 0;  // fails if there is no response
  virtual std::string Address() const { return {}; }                  // empty for the built-in server
};

}  // namespace services
