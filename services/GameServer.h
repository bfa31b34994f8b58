#pragma once
#include <chrono>
#include <string>

#include "engine/core/Operation.h"

namespace services {

struct Request {
  std::string path;  // "session/end"
  std::string body;  // JSON; a request without one only looks
  std::string key;   // opens what belongs to a player
  std::string id;    // the same for each attempt: what was done already is answered again, not done again
  std::chrono::seconds patience{30};
};
struct Reply {
  int status = 200;  // as in HTTP
  std::string body;
};

// An answer of any status but 200 is an error, like none.
inline const std::string& BodyOf(const engine::Operation<Reply>& answer) {
  const Reply& reply = answer.Value();
  if (reply.status != 200) throw std::runtime_error("status " + std::to_string(reply.status));
  return reply.body;
}

// Keeps the players' accounts. It stands in the program, or elsewhere.
class GameServer {
 public:
  virtual ~GameServer() = default;
  virtual engine::Operation<Reply> Ask(const Request& request) = 0;  // fails when nobody answers
  virtual std::string Address() const { return {}; }                 // empty: it stands in the program
};

}  // namespace services
