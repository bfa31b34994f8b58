#pragma once
#include "game/server/Server.h"
#include "tests/support/FakeGameServer.h"
#include "tests/support/TempFolder.h"

// The server that is built into the game, but reached through requests as if it ran elsewhere. To take it down, set
// `Answer` to null.
struct ExternalServer : FakeGameServer {
  explicit ExternalServer(std::string address = "https://server.test/") : FakeGameServer(std::move(address)) {
    Answer = [this](const services::Request& request) { return real.Handle(request, engine::DateTime::UtcNow()); };
  }
  TempFolder folder;
  server::Server real{engine::Files(folder.path)};
};
