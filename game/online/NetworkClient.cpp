#include "game/online/NetworkClient.h"

#include <chrono>
#include <thread>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/data/UniqueId.h"
#include "game/foundation/Log.h"

namespace online {

void NetworkClient::Add(Call call) {
  if (call.request.id.empty()) call.request.id = engine::UniqueId();
  call.request.key = Key;  // stored now, because another player may have logged in by the time of a retry
  calls.push_back(std::move(call));
}

void NetworkClient::Notify(const std::function<void()>& listener) {
  try {
    listener();
  } catch (...) {
    engine::WriteException(std::current_exception(), "Handling a response from the game server");
  }
}

void NetworkClient::Update() {
  if (attempt && attempt->Done()) Receive(*std::exchange(attempt, {}));
  if (attempt || calls.empty() || time.Elapsed() < calls.front().nextAttempt) return;
  attempt = Server->Send(calls.front().request);
}

static bool CanRetry(int status) {
  constexpr int tooManyRequests = 429;
  return status < 400 || status >= 500 || status == tooManyRequests;
}

void NetworkClient::Receive(const engine::Operation<services::Reply>& reply) {
  Call call = std::move(calls.front());
  calls.pop_front();
  if (reply.Failed()) return Fail(std::move(call), reply.Error());
  const auto& [status, body] = reply.Value();
  if (status == 403) Notify([this] { OnLockedOut.Raise(); });
  if (status != 200) return Fail(std::move(call), std::to_string(status), CanRetry(status));
  try {
    call.onResponse(body);
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while reading the response: {}", error.what());
    Fail(std::move(call), error.what());
  }
}

void NetworkClient::Fail(Call call, const std::string& error, bool canRetry) {
  // Players only see that there is no connection.
  engine::WriteLog(engine::LogKind::Log, fmt::format("{}{}: {}", Server->Address(), call.request.path, error));
  constexpr double pauses[] = {.5, 1, 2, 3, 4};
  if (!canRetry || call.failures == std::ssize(pauses)) return call.onError(error);
  call.nextAttempt = time.Elapsed() + engine::FromSeconds(pauses[call.failures++]);
  const bool hasTimedOut = error == "Request timeout";  // the text comes from engine::Http
  call.request.timeout = std::chrono::seconds(hasTimedOut ? 10 : 30);
  calls.push_front(std::move(call));
}

void NetworkClient::Finish() {
  using Clock = std::chrono::steady_clock;
  const auto end = Clock::now() + std::chrono::seconds(2);
  for (Call& call : calls) {  // failed calls get another attempt right now, but still block the calls behind them
    call.failures = 0;
    call.nextAttempt = {};
  }
  Update();
  while (!calls.empty() && calls.front().failures == 0 && Clock::now() < end) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    engine::MainThread::RunPosted();
    Update();
  }
}

}  // namespace online
