#include "game/online/GameClock.h"

#include "engine/core/BackgroundWork.h"
#include "engine/core/Time.h"
#include "engine/data/UdpRequest.h"
#include "game/foundation/Log.h"

namespace online {

using namespace std::chrono_literals;
using engine::DateTime;

// The time

DateTime GameClock::Time() const {
  if (cachedFrame != engine::Time::Frame()) {
    cachedFrame = engine::Time::Frame();
    cachedTime = serverTime ? serverTime->Now() : DateTime::UtcNow();
  }
  return cachedTime;
}

// Asking the server

// With a stepped clock, each run must be exactly repeatable, so it can't depend on a server.
bool GameClock::HasServer() const {
  return !server.host.empty() && !engine::Time::IsStepped();
}

static engine::Operation<NtpTime> AskForTime(const GameClock::Server& server) {
  return engine::RunInBackground([server] {
    const std::string request = CreateTimeRequest(DateTime::UtcNow());
    const std::string response = engine::SendUdpRequest(server.host, server.port, request, 10s);
    return ReadTimeResponse(request, response, DateTime::UtcNow());
  });
}

void GameClock::Update(float delta) {
  if (!HasServer()) return;
  if (query) {
    if (query->Done()) TakeResponse();
    return;
  }
  untilNextQuery -= delta;
  if (untilNextQuery <= 0) query = AskForTime(server);
}

void GameClock::TakeResponse() {
  const engine::Operation<NtpTime> response = *std::exchange(query, {});
  if (response.Succeeded()) {
    serverTime = response.Value();
    LOG_INFO("Time synchronized local = {} remote = {}", DateTime::UtcNow().ToText(), serverTime->Now().ToText());
  }

  // Until the server has responded for the first time, try again soon, but only ten times.
  const bool tryAgainSoon = !serverTime && quickRetries > 0;
  if (tryAgainSoon) --quickRetries;
  untilNextQuery = tryAgainSoon ? 30 : 30 * 60;
}

void GameClock::FollowGameServer(DateTime now) {
  const bool isRepeatable = engine::Time::IsStepped();
  if (server.host.empty() && !isRepeatable) serverTime = NtpTime(now, DateTime::UtcNow());
}

static bool IsLessThanAMinuteOld(const NtpTime& response) {
  const engine::TimeSpan age = DateTime::UtcNow() - response.Reference();
  return age >= 0s && age < 1min;  // negative if the device's clock was set back since
}

void GameClock::SyncTime() {
  // No new frame has begun since the game was paused, so the cached time is from before the pause.
  cachedFrame = -1;

  if (!HasServer() || query) return;
  if (serverTime && IsLessThanAMinuteOld(*serverTime)) return;
  query = AskForTime(server);
}

}  // namespace online
