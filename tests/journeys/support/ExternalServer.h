#pragma once
#include "game/server/Server.h"
#include "tests/support/FakeGameServer.h"
#include "tests/support/TempFolder.h"

// The game's own server as an external one. To take it down, set `Answer` to null.
struct ExternalServer : FakeGameServer {
  explicit ExternalServer(std::string address = "https://server.test/") : FakeGameServer(std::move(address)) {
    Answer = [this](const services::Request& request) { return real.Handle(request, engine::DateTime::UtcNow()); };
  }
  TempFolder folder;
  server::Server real{engine::Files(folder.path)};
};
