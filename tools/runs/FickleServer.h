#pragma once
#include <filesystem>

#include "game/server/Server.h"

namespace runs {

// An unreliable remote game server, with a clock of its own.
class FickleServer : public services::GameServer {
 public:
  enum class Mood {
    Well,
    Slow,       // replies some seconds later
    Away,       // receives nothing
    Forgetful,  // does what it is asked, but never replies
    Troubled,   // status 500
    Hasty,      // sends half of the reply
    Confused,   // sends something else
  };

  explicit FickleServer(const std::filesystem::path& folder);
  engine::Operation<services::Reply> Ask(const services::Request& request) override;
  std::string Address() const override { return "https://fickle.test/"; }

  static bool IsToldOf(const std::string& logged);  // whether this log message is expected with such a server

  void Become(Mood next) { mood = next; }
  void TakeOtherFiles();  // swaps its files with the previous set, as if restoring a backup; at first, that is empty

 private:
  const std::filesystem::path folder;
  server::Server server;
  engine::DateTime now{2026, 1, 1};
  Mood mood = Mood::Well;
};

}  // namespace runs
