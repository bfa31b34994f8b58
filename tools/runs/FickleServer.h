#pragma once
#include <filesystem>

#include "game/server/Server.h"

namespace runs {

// A game server elsewhere, on which nobody can rely. It has a clock of its own.
class FickleServer : public services::GameServer {
 public:
  enum class Mood {
    Well,
    Slow,       // answers some seconds later
    Away,       // hears nothing
    Forgetful,  // does what it is asked, and says nothing
    Troubled,   // status 500
    Hasty,      // says half of it
    Confused,   // says something else
  };

  explicit FickleServer(const std::filesystem::path& folder);
  engine::Operation<services::Reply> Ask(const services::Request& request) override;
  std::string Address() const override { return "https://fickle.test/"; }

  static bool IsToldOf(const std::string& logged);  // what the log rightly tells of it

  void Become(Mood next) { mood = next; }
  void TakeOtherFiles();  // in turn with those that it had before, as who brings back an old copy; the first are none

 private:
  const std::filesystem::path folder;
  server::Server server;
  engine::DateTime now{2026, 1, 1};
  Mood mood = Mood::Well;
};

}  // namespace runs
