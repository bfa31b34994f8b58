#include "game/online/TimeManager.h"

#include "engine/core/BackgroundWork.h"
#include "engine/core/Time.h"
#include "engine/data/UdpRequest.h"
#include "game/foundation/Log.h"

namespace online {

namespace {

using namespace std::chrono_literals;
using engine::DateTime;

// Until the first response, the game asks the server every 30 seconds, up to 11 times. From then on, every half hour is
// enough.
constexpr float initialInterval = 30;
constexpr int maxInitialAttempts = 11;
constexpr float laterInterval = 1800;
constexpr auto timeout = 10s;

NtpTime GetNetworkTime(const TimeManager::Server& server) {
  const std::string request = CreateTimeRequest(DateTime::UtcNow());
  const std::string response = engine::SendUdpRequest(server.host, server.port, request, timeout);
  return ReadTimeResponse(request, response, DateTime::UtcNow());
}

}  // namespace

// The first update asks the server.
TimeManager::TimeManager(Server timeServer) : server(std::move(timeServer)), sinceLastAttempt(initialInterval) {}

DateTime TimeManager::Time() const {
  if (cachedFrame != 0 && cachedFrame == engine::Time::Frame()) return cachedTime;
  cachedFrame = engine::Time::Frame();
  cachedTime = NtpTime.Value() ? NtpTime.Value()->Now() : DateTime::UtcNow();
  return cachedTime;
}

void TimeManager::Update(float delta) {
  if (query) {
    if (query->Done()) TakeResponse();
    return;
  }
  const bool isInitialAttempt = !NtpTime.Value() && initialAttempts < maxInitialAttempts;
  const float interval = isInitialAttempt ? initialInterval : laterInterval;
  sinceLastAttempt += delta;
  if (sinceLastAttempt < interval) return;

  sinceLastAttempt = 0;
  if (isInitialAttempt) ++initialAttempts;
  SyncTime();
}

void TimeManager::SyncTime() {
  // This is called when a paused game resumes. The frame is still the one in which it was paused, so the cached time is
  // that of the beginning of the pause.
  cachedFrame = 0;
  // A stepped clock must produce exactly repeatable runs, so don't ask a server.
  if (server.host.empty() || engine::Time::IsStepped() || query) return;
  if (NtpTime.Value()) {
    const engine::TimeSpan age = DateTime::UtcNow() - NtpTime.Value()->Reference();
    if (age >= 0s && age < 60s) return;  // negative if the device's clock was set back
  }
  query = engine::RunInBackground([server = server] { return GetNetworkTime(server); });
}

void TimeManager::TakeResponse() {
  const engine::Operation<online::NtpTime> result = *query;
  query.reset();
  sinceLastAttempt = 0;
  if (result.Failed()) return;  // without a network, keep the last time until the next attempt
  NtpTime.SetValue(result.Value());
  LOG_INFO("Time synchronized local = {} remote = {}", DateTime::UtcNow().ToText(), result.Value().Now().ToText());
}

}  // namespace online
