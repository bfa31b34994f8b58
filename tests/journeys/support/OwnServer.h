#pragma once
#include "game/server/Server.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestServer.h"

// The game's own server as an external one that can be silenced.
struct OwnServer : TestServer {
  explicit OwnServer(std::string address = "https://server.test/") : TestServer(std::move(address)) {
    Answer = [this](const services::Request& request) { return real.Handle(request, engine::DateTime::UtcNow()); };
  }
  TempFolder folder;
  server::Server real{engine::Files(folder.path)};
};
