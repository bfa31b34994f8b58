#include "game/online/NetworkClient.h"

#include <chrono>
#include <thread>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/data/UniqueId.h"
#include "game/foundation/Log.h"

namespace online {

void NetworkClient::AddCall(Call call) {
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
  if (attempt || calls.empty()) return;
  const bool isDue = time.Elapsed() >= calls.front().nextAttempt;
  if (isDue) attempt = Server->Send(calls.front().request);
}

// These statuses mean that the server will never accept this request. All other errors may be temporary.
static bool IsRejection(int status) {
  constexpr int tooManyRequests = 429;
  return status >= 400 && status < 500 && status != tooManyRequests;
}

void NetworkClient::Receive(const engine::Operation<services::Reply>& reply) {
  Call call = std::move(calls.front());
  calls.pop_front();
  if (reply.Failed()) return RetryOrGiveUp(std::move(call), reply.Error());

  const auto& [status, body] = reply.Value();
  if (status == 403) Notify([this] { OnLockedOut.Raise(); });
  if (IsRejection(status)) return GiveUp(call, std::to_string(status));
  if (status != 200) return RetryOrGiveUp(std::move(call), std::to_string(status));
  try {
    call.onResponse(body);
    OnResponse.RaiseSafely();
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while reading the response: {}", error.what());
    RetryOrGiveUp(std::move(call), error.what());
  }
}

void NetworkClient::RetryOrGiveUp(Call call, const std::string& error) {
  constexpr double pauses[] = {.5, 1, 2, 3, 4};  // seconds before each of the further attempts
  const bool wasLastAttempt = call.failures == std::ssize(pauses);
  if (wasLastAttempt) return GiveUp(call, error);

  LogError(call, error);
  call.nextAttempt = time.Elapsed() + engine::FromSeconds(pauses[call.failures]);
  ++call.failures;
  // After a timeout, the player has already waited for long. So the next attempt waits less.
  const bool hasTimedOut = error == "Request timeout";  // the text comes from engine::Http
  call.request.timeout = std::chrono::seconds(hasTimedOut ? 10 : 30);
  calls.push_front(std::move(call));
}

void NetworkClient::GiveUp(const Call& call, const std::string& error) const {
  LogError(call, error);
  call.onError(error);
}

// Players only see that there is no connection. The log says why.
void NetworkClient::LogError(const Call& call, const std::string& error) const {
  engine::WriteLog(engine::LogKind::Log, fmt::format("{}{}: {}", Server->Address(), call.request.path, error));
}

// Gives each of the remaining calls one more attempt, without the usual pauses. As they are sent one after another, the
// first one that fails is the last.
void NetworkClient::Finish() {
  for (Call& call : calls) {
    call.failures = 0;
    call.nextAttempt = {};
  }
  const auto hasFailed = [this] { return !calls.empty() && calls.front().failures > 0; };

  using Clock = std::chrono::steady_clock;
  const auto end = Clock::now() + std::chrono::seconds(2);
  Update();
  while (!calls.empty() && !hasFailed() && Clock::now() < end) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    engine::MainThread::RunPosted();
    Update();
  }
}

}  // namespace online
