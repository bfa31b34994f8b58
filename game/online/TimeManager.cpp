#include "game/online/TimeManager.h"

#include "engine/core/Aside.h"
#include "engine/core/Time.h"
#include "engine/data/Datagram.h"
#include "game/foundation/Log.h"

namespace online {

namespace {

using namespace std::chrono_literals;
using engine::DateTime;

constexpr float initialSyncThreshold = 30;  // seconds between attempts until the first success
constexpr float resyncThreshold = 1800;
constexpr int initialSyncTries = 11;
constexpr auto patience = 10s;
constexpr auto pauseThatEndsASession = 5min;

NtpTime GetNetworkTime(const TimeManager::Server& server) {
  const std::string request = CreateTimeRequest(DateTime::UtcNow());
  const std::string answer = engine::AskByDatagram(server.host, server.port, request, patience);
  return ReadTimeResponse(request, answer, DateTime::UtcNow());
}

}  // namespace

TimeManager::TimeManager(Server timeServer) : server(std::move(timeServer)), timeUpdate(initialSyncThreshold) {
  StartSession();
}

DateTime TimeManager::Time() const {
  if (currentTick != 0 && currentTick == engine::Time::Frame()) return dateTimeCache;
  currentTick = engine::Time::Frame();
  dateTimeCache = NtpTime.Value() ? NtpTime.Value()->Now() : DateTime::UtcNow();
  return dateTimeCache;
}

int TimeManager::SessionTime() const {
  return static_cast<int>(sessionStopWatch.Elapsed() / 1min);
}

void TimeManager::Update(float delta) {
  if (query) {
    if (query->Done()) UpdateTime();
    return;
  }
  timeUpdate += delta;
  const bool searching = !NtpTime.Value() && initialSyncTry < initialSyncTries;
  if (timeUpdate < (searching ? initialSyncThreshold : resyncThreshold)) return;

  SyncTime();
  timeUpdate = 0;
  if (searching) ++initialSyncTry;
}

void TimeManager::SyncTime() {
  currentTick = 0;
  // A stepped clock must produce exactly repeatable runs, so don't ask a server.
  if (server.host.empty() || engine::Time::Stepped() || query) return;
  if (NtpTime.Value() && NtpTime.Value()->Reference() > DateTime::UtcNow() - 60s) return;
  query = engine::RunAside([server = server] { return GetNetworkTime(server); });
}

void TimeManager::UpdateTime() {
  const engine::Operation<online::NtpTime> answer = *std::exchange(query, {});
  timeUpdate = 0;
  if (answer.Failed()) return;  // without a network, keep the last time until the next attempt
  NtpTime.SetValue(answer.Value());
  LOG_INFO("Time synchronized local = {} remote = {}", DateTime::UtcNow().ToText(), answer.Value().Now().ToText());
}

void TimeManager::StartSession() {
  sessionStopWatch.Start();
}

void TimeManager::PauseSession() {
  sessionStopWatch.Stop();
  pauseTime.Start();
}

bool TimeManager::ContinueSession() {
  const bool goesOn = pauseTime.Elapsed() < pauseThatEndsASession;
  if (!goesOn) sessionStopWatch.Reset();
  sessionStopWatch.Start();
  pauseTime.Reset();
  return goesOn;
}

}  // namespace online
