#include "game/online/NetworkClient.h"

#include <thread>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Time.h"
#include "engine/data/Http.h"
#include "engine/data/UniqueId.h"
#include "game/foundation/Log.h"

namespace online {

void NetworkClient::AddCall(Call call) {
  if (call.request.id.empty()) call.request.id = engine::UniqueId();
  call.request.key = key;  // stored now, because another player may have logged in by the time of a retry
  if (call.HasSave())
    unsentSave.reset();  // this one is newer
  else
    SendUnsentSave();
  // If there is no connection, this call fails together with those before it. But first, it has a full series of
  // attempts.
  if (!calls.empty()) calls.front().failures = 0;
  calls.push_back(std::move(call));
}

void NetworkClient::SendUnsentSave() {
  if (!unsentSave) return;
  calls.push_back(*std::exchange(unsentSave, {}));
  calls.back().nextAttempt = {};
}

void NetworkClient::Notify(const std::function<void()>& listener) {
  try {
    listener();
  } catch (...) {
    engine::WriteException(std::current_exception(), "Handling a response from the game server");
  }
}

void NetworkClient::Update() {
  time.Start();  // does nothing from the second time on
  if (attempt && attempt->Done()) Receive(*std::exchange(attempt, {}));
  if (unsentSave && time.Elapsed() >= unsentSave->nextAttempt) SendUnsentSave();
  if (attempt || calls.empty()) return;
  const bool isDue = time.Elapsed() >= calls.front().nextAttempt;
  if (isDue) attempt = server->Send(calls.front().request);
}

// Whether it's no use to send the request again. The built-in server fails only if its files are damaged. The others
// say with some statuses that they will never accept a request; all other errors may be temporary.
static bool IsFinal(int status, bool isRemote) {
  constexpr int tooManyRequests = 429;
  if (!isRemote) return status != 200;
  return status >= 400 && status < 500 && status != tooManyRequests;
}

void NetworkClient::Receive(const engine::Operation<services::Reply>& reply) {
  Call call = std::move(calls.front());
  calls.pop_front();
  if (reply.Failed()) return Retry(std::move(call), reply.Error());

  const auto& [status, body] = reply.Value();
  if (status == 403) Notify([this] { onLockedOut.Raise(); });
  if (IsFinal(status, IsRemote())) {
    LogError(call, std::to_string(status));
    return call.onError(std::to_string(status));
  }
  if (status != 200) return Retry(std::move(call), std::to_string(status));
  try {
    call.onResponse(body);
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while reading the response: {}", error.what());
    Retry(std::move(call), error.what());
  }
}

void NetworkClient::Retry(Call call, const std::string& error) {
  LogError(call, error);
  constexpr double pauses[] = {.5, 1, 2, 3, 4};  // seconds before each of the further attempts
  constexpr int lastAttempt = std::size(pauses);
  // After a timeout, the player has already waited for long. So there is only one more attempt, which waits less.
  if (error == engine::unanswered) {
    call.failures = std::max(call.failures, lastAttempt - 1);
    call.request.timeout = std::chrono::seconds(10);
  }
  const bool hasConnection = call.failures < lastAttempt && error != engine::unreachable;
  if (hasConnection) call.nextAttempt = time.Elapsed() + engine::FromSeconds(pauses[call.failures++]);
  calls.push_front(std::move(call));
  if (!hasConnection) FailAll(error);
}

// Fails all requests except for the newest save.
void NetworkClient::FailAll(const std::string& error) {
  for (Call& call : std::exchange(calls, {})) {
    if (call.HasSave())
      unsentSave = std::move(call);
    else
      call.onError(error);
  }
  if (!unsentSave) return;
  unsentSave->failures = 0;
  unsentSave->request.timeout = services::Request().timeout;
  unsentSave->nextAttempt = time.Elapsed() + std::chrono::minutes(1);
}

// Players only see that there is no connection. The log says why.
void NetworkClient::LogError(const Call& call, const std::string& error) const {
  engine::WriteLog(engine::LogKind::Log, fmt::format("{}{}: {}", server->Address(), call.request.path, error));
}

// Quitting

// In tests, the clock only moves when somebody moves it.
static void WaitAMoment() {
  constexpr double seconds = 0.001;
  if (engine::Time::IsStepped())
    engine::Time::Advance(seconds);
  else
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

void NetworkClient::Finish() {
  time.Start();
  const engine::TimeSpan end = time.Elapsed() + std::chrono::seconds(10);
  const auto waitUntil = [&](const std::function<bool()>& condition) {
    while (!condition() && time.Elapsed() < end) {
      WaitAMoment();
      engine::MainThread::RunPosted();
    }
  };

  // The save doesn't wait for the response to another request. Only the built-in server has to complete that first.
  if (!IsRemote()) waitUntil([this] { return !attempt || attempt->Done(); });
  attempt.reset();
  FailAll("the game has ended");
  SendUnsentSave();
  waitUntil([this] {
    Update();
    return calls.empty();
  });
  calls.clear();
  unsentSave.reset();
}

}  // namespace online
