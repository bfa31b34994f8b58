#include "game/online/TimeManager.h"

#include "engine/core/BackgroundWork.h"
#include "engine/core/Time.h"
#include "engine/data/UdpRequest.h"
#include "game/foundation/Log.h"

namespace online {

namespace {

using namespace std::chrono_literals;
using engine::DateTime;

constexpr float initialSyncInterval = 30;  // seconds between attempts until the first success
constexpr float resyncInterval = 1800;
constexpr int maxInitialSyncAttempts = 11;
constexpr auto timeout = 10s;
constexpr auto maxPause = 5min;

NtpTime GetNetworkTime(const TimeManager::Server& server) {
  const std::string request = CreateTimeRequest(DateTime::UtcNow());
  const std::string response = engine::SendUdpRequest(server.host, server.port, request, timeout);
  return ReadTimeResponse(request, response, DateTime::UtcNow());
}

}  // namespace

// The first update asks the server.
TimeManager::TimeManager(Server timeServer) : server(std::move(timeServer)), timeSinceSync(initialSyncInterval) {
  StartSession();
}

DateTime TimeManager::Time() const {
  if (cachedFrame != 0 && cachedFrame == engine::Time::Frame()) return cachedTime;
  cachedFrame = engine::Time::Frame();
  cachedTime = NtpTime.Value() ? NtpTime.Value()->Now() : DateTime::UtcNow();
  return cachedTime;
}

int TimeManager::SessionTime() const {
  return static_cast<int>(sessionStopWatch.Elapsed() / 1min);
}

void TimeManager::Update(float delta) {
  if (query) {
    if (query->Done()) UpdateTime();
    return;
  }
  timeSinceSync += delta;
  const bool isInitialSync = !NtpTime.Value() && initialSyncAttempts < maxInitialSyncAttempts;
  if (timeSinceSync < (isInitialSync ? initialSyncInterval : resyncInterval)) return;

  SyncTime();
  timeSinceSync = 0;
  if (isInitialSync) ++initialSyncAttempts;
}

void TimeManager::SyncTime() {
  cachedFrame = 0;  // after a pause, the frame is still the same, but not the time
  // A stepped clock must produce exactly repeatable runs, so don't ask a server.
  if (server.host.empty() || engine::Time::IsStepped() || query) return;
  if (NtpTime.Value()) {
    const engine::TimeSpan age = DateTime::UtcNow() - NtpTime.Value()->Reference();
    if (age >= 0s && age < 60s) return;  // negative if the device's clock was set back
  }
  query = engine::RunInBackground([server = server] { return GetNetworkTime(server); });
}

void TimeManager::UpdateTime() {
  const engine::Operation<online::NtpTime> result = *query;
  query.reset();
  timeSinceSync = 0;
  if (result.Failed()) return;  // without a network, keep the last time until the next attempt
  NtpTime.SetValue(result.Value());
  LOG_INFO("Time synchronized local = {} remote = {}", DateTime::UtcNow().ToText(), result.Value().Now().ToText());
}

void TimeManager::StartSession() {
  sessionStopWatch.Start();
}

void TimeManager::PauseSession() {
  sessionStopWatch.Stop();
  pauseTime.Start();
}

bool TimeManager::ContinueSession() {
  const bool isContinued = pauseTime.Elapsed() < maxPause;
  if (!isContinued) sessionStopWatch.Reset();
  sessionStopWatch.Start();
  pauseTime.Reset();
  return isContinued;
}

}  // namespace online
