#pragma once
#include <algorithm>
#include <cmath>

#include "engine/core/MainThread.h"
#include "engine/core/Time.h"
#include "engine/data/Http.h"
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

// Receives each request immediately, but takes a while for the response. If that is longer than the request's timeout,
// there is none.
struct SlowServer : ExternalServer {
  double Delay = 0;  // seconds by the clock of the test

  engine::Operation<services::Reply> Send(const services::Request& request) override {
    Requests.push_back(request);
    const auto timeout = static_cast<double>(request.timeout.count());
    const bool isInTime = Delay < timeout;
    engine::Operation<services::Reply> operation;
    CompleteAt(engine::Time::RealNow() + std::min(Delay, timeout), isInTime ? Answer(request) : std::nullopt,
               operation);
    return operation;
  }

 private:
  static void CompleteAt(double time, std::optional<services::Reply> reply,
                         engine::Operation<services::Reply> operation) {
    engine::MainThread::Post([=]() mutable {  // runs in the next frame
      if (engine::Time::RealNow() < time) return CompleteAt(time, reply, operation);
      if (reply)
        operation.Succeed(*reply);
      else
        operation.Fail(engine::unanswered);
    });
  }
};
