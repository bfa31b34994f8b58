#pragma once
#include <filesystem>

#include "game/server/Server.h"

namespace runs {

// An unreliable remote game server, with a clock of its own.
class UnreliableServer : public services::GameServer {
 public:
  enum class Failure {
    None,
    SlowReply,       // replies some seconds later
    Unreachable,     // receives nothing
    NoReply,         // does what it is asked, but never replies
    ServerError,     // status 500
    TruncatedReply,  // sends half of the reply
    InvalidReply,    // sends something else
  };

  explicit UnreliableServer(const std::filesystem::path& folder);
  engine::Operation<services::Reply> Send(const services::Request& request) override;
  std::string Address() const override { return "https://unreliable.test/"; }

  static bool IsExpectedLog(const std::string& logged);  // whether this log message is expected with such a server

  void SetFailure(Failure value) { failure = value; }
  void SwapFiles();  // swaps its files with the previous set, as if restoring a backup; the first such set is empty

 private:
  const std::filesystem::path folder;
  server::Server server;
  engine::DateTime now{2026, 1, 1};
  Failure failure = Failure::None;
};

}  // namespace runs
