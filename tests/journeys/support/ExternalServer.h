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
// `answer` to null.
struct ExternalServer : FakeGameServer {
  explicit ExternalServer(std::string address = "https://server.test/") : FakeGameServer(std::move(address)) {
    answer = [this](const services::Request& request) { return real.Handle(request, engine::DateTime::UtcNow()); };
  }
  TempFolder folder;
  server::Server real{engine::Files(folder.path)};
};

// Receives each request immediately, but takes a while for the response. If that is longer than the request's timeout,
// the game gets none.
struct SlowServer : ExternalServer {
  double delay = 0;  // seconds by the clock of the test

  engine::Operation<services::Reply> Send(const services::Request& request) override {
    requests.push_back(request);
    const auto timeout = static_cast<double>(request.timeout.count());
    const auto reply = answer ? answer(request) : std::nullopt;
    engine::Operation<services::Reply> operation;
    At(engine::Time::RealNow() + std::min(delay, timeout), [=, isLate = delay >= timeout]() mutable {
      if (isLate) return operation.Fail(engine::unanswered);
      if (!reply) return operation.Fail("Nobody answers");
      operation.Succeed(*reply);
    });
    return operation;
  }

 private:
  static void At(double time, std::function<void()> work) {
    engine::MainThread::Post([=] { engine::Time::RealNow() < time ? At(time, work) : work(); });  // in the next frame
  }
};
